// The emperor's realm at a glance: its map, and its lords compared.
#include "base/lists.hpp"
#include "realm/throne/audience/audience.hpp"
#include "realm/world/city/importance.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/faction/scores.hpp"
#include "screens/audience/court.hpp"
#include "stage/window.hpp"
#include "store/factions.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/realm_map/territory_view.hpp"
#include "toolkit/tables/cells.hpp"
#include "toolkit/tables/officer_columns.hpp"
#include "toolkit/tables/table_window.hpp"

using namespace stage;

namespace {

class InfluenceMeeting2King2MapWin : public Window {
 public:
  explicit InfluenceMeeting2King2MapWin(const StoryInfo& story)
      : Window({.layout = "audience/influencemeeting2king2map", .veil = .8}), story_(story) {}

 private:
  void fill() override {}

  void opened() override {
    constexpr unsigned darkRed = 0x990000;
    constexpr std::size_t mostNames = 40;
    std::vector<City> cities;
    for (Influence lord : filtered(getAllInfluence2Show(story_), isOfHeartland))
      for (City city : getInfluenceCity(lord, Look::mainCity)) cities.push_back(city);
    std::vector<City> named = byImportance(cities);
    named.resize(std::min(named.size(), mostNames));
    const auto own = std::ranges::count(cities, story_.player(), &City::influence);
    text("count", fmt::format("天下{}城，我方有其{}；深红者为诸侯所据", cities.size(), own));
    putTerritoryView(piece<Holder>("content"), story_,
                     {.coloured = cities, .framed = cities, .named = named, .othersColour = darkRed});
  }

  const StoryInfo& story_;
};

TableCell lordCell(const LordAtCourt& lord) {
  const Hero ruler = lord.faction.Leader();
  TableCell cell = ruler ? heroCell(ruler) : TableCell{};
  cell.text = getInfluenceStyleName(lord.faction) + "·" + (ruler ? ruler.FullName() : lord.faction->InfluenceName);
  return cell;
}

template <class Read> Column<LordAtCourt> plainColumn(const char* label, double width, Read read) {
  return figureColumn<LordAtCourt>(label, width, [read](const LordAtCourt& lord) {
    const double figure = std::invoke(read, lord);
    return TableCell{.text = figureText(figure), .key = figure};
  });
}

}  // namespace

void openInfluenceMeeting2King2Map(const StoryInfo& story) {
  open<InfluenceMeeting2King2MapWin>(global().winContainer, story);
}

void openInfluenceMeeting2King2Data(const StoryInfo& story) {
  using Lord = LordAtCourt;
  constexpr int helpOnLords = 169;
  const std::vector<Lord> lords = getLordsAtCourt(story);
  const TableOf<Lord> table{
      .rows = [lords] { return lords; },
      .columns = {nameColumn<Lord>("诸侯", 340, lordCell), plainColumn("贡献", 130, &Lord::contribution),
                  gauged(plainColumn("权威", 140, &Lord::authority), lords),
                  gauged(plainColumn("实力", 140, &Lord::power), lords), plainColumn("我方领先", 170, &Lord::lead),
                  plainColumn("耕地", 210, [](const Lord& lord) { return getArea(lord.faction); }),
                  plainColumn("兵力", 170, &Lord::troops),
                  plainColumn("人口", 200, [](const Lord& lord) { return getPeopleCount(lord.faction); }),
                  plainColumn("天子好感", 170, [](const Lord& lord) { return lord.faction->extra.king_opinion; }),
                  plainColumn("声望", 130, [](const Lord& lord) { return lord.faction->Famous; })},
      .counted = "家"};
  openTable({.title = "诸侯一览", .tabs = {table}, .help = helpOnLords, .rowHeight = roomyRow});
}
