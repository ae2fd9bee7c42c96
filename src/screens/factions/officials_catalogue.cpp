#include "screens/factions/officials_catalogue.hpp"

#include "base/number_text.hpp"
#include "screens/factions/faction_summary.hpp"
#include "stage/put.hpp"
#include "stage/window.hpp"
#include "toolkit/global/global.hpp"

using namespace stage;

namespace {

class InfluenceHeroCatalogueWin : public Window {
 public:
  explicit InfluenceHeroCatalogueWin(Influence faction)
      : Window({.layout = "factions/influenceherocatalogue"}),
        name_(faction->InfluenceName),
        catalogue_(getOfficialsCatalogue(faction)) {}

 private:
  void fill() override {
    text("note", name_);
    fillShares("content1", catalogue_.stages);
    fillShares("content2", catalogue_.cultures);
    fillShares("content3", catalogue_.birthplaces);
  }

  void fillShares(const std::string& path, const std::vector<OfficialsShare>& shares) {
    piece<List>(path).fill(int(shares.size()), [&shares](Node& row, int i) {
      constexpr double width = 521, height = 60;
      const OfficialsShare& share = shares[i];
      const Put on(row);
      on.gauge({0, height - 6, width, 5}, share.percent / 100);
      on.text({8, 0, 200, height - 6}, share.name, {.font = "name", .size = 32});
      on.text({210, 0, 120, height - 6}, doNumber(share.count), {.font = "value", .size = 32});
      on.text({340, 0, 173, height - 6}, fixedText(share.percent, 2) + "%", {.font = "value", .size = 32});
    });
  }

  const std::string name_;
  const OfficialsCatalogue catalogue_;
};

}  // namespace

void openInfluenceHeroCatalogue(Influence faction) { open<InfluenceHeroCatalogueWin>(global().winContainer, faction); }
