#include "screens/map/downfall.hpp"

#include "base/calendar.hpp"
#include "screens/global/global.hpp"
#include "screens/global/messages.hpp"
#include "stage/window.hpp"

namespace {

class InfluenceTerminalWin : public stage::Window {
 public:
  explicit InfluenceTerminalWin(std::string words)
      : Window({.layout = "map/influenceterminal", .veil = .8, .place = small}), words_(std::move(words)) {}

 private:
  void fill() override { text("content", words_); }
  std::string words_;
};

}  // namespace

void openDownfall(const std::string& faction, int round) {
  const std::string words = fmt::format("公元{},{}势力灭亡", getYearAndMonth2String(round), faction);
  stage::open<InfluenceTerminalWin>(global().winContainer, words)->closed = [] {
    alert("很不幸，您的势力已经被消灭，请再接再厉，重塑辉煌！", gotoBeginning);
  };
}
