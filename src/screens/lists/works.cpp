#include "screens/lists/works.hpp"

#include "base/lists.hpp"
#include "realm/actions/engineering.hpp"
#include "realm/actions/styles.hpp"
#include "realm/orders/realm_works.hpp"
#include "realm/works/upkeep.hpp"
#include "screens/armies/team_commands.hpp"
#include "screens/commands/city_commands.hpp"
#include "screens/lists/cells.hpp"
#include "screens/lists/errands.hpp"
#include "screens/map/map.hpp"
#include "stage/theme.hpp"
#include "store/actions.hpp"
#include "store/story.hpp"

namespace theme = stage::theme;

namespace {

using Work = const EngineeringRow*;
using Way = const ExpressWayRow*;

City siteOf(Work work) { return shownStory().cities[work->CityID]; }

TableCell stateCell(bool isDone, Action building, const std::string& lack = "") {
  if (isDone) return {"已建成", 1., theme::friendly, "done"};
  if (!building) return {"未动工", 2., theme::muted};
  if (!lack.empty()) return {"停工，缺" + lack, 0., theme::warning, "warning"};
  return {"施工中 · 余" + figureText(building->Days) + "天", 0., 0, "works"};
}

bool isDone(Work work) { return siteOf(work)->extra.city_engineering == work->ID; }

TableCell workState(Work work) {
  const Action building = findAction(siteOf(work), actionStyle::engineering);
  const bool isRunning = building && decode<EngineeringWork>(building->Content).running;
  return stateCell(isDone(work), building, building && !isRunning ? getWorkShortage(siteOf(work)) : "");
}

Action buildingOf(Way way) { return findExpressWayWork(shownStory(), way->ID); }

bool isBuilt(Way way) { return contains(shownStory().config->rules.express_way, way->ID); }

TableCell heldCityCell(City city) {
  TableCell cell = factionCell(city.influence());
  return {.text = city.Name(), .flag = cell.flag};
}

TableCell costCell(Work work) {
  const WorkCost cost = getWorkCost(*work);
  std::string words = "钱" + figureText(cost.money) + " 粮" + figureText(cost.food);
  for (const auto& [good, count] : cost.resource) words += " " + good.text() + figureText(count);
  return {words, cost.money};
}

TableOf<Work> workTable(Influence faction) {
  const auto rows = [faction] {
    return shownStory().reference.city_engineering.where([faction](const EngineeringRow& work) {
      return siteOf(&work) && (!faction || siteOf(&work).influence() == faction);
    });
  };
  TableOf<Work> table{
      .label = "大型工程",
      .rows = rows,
      .columns = {nameColumn<Work>("工程", 320, &EngineeringRow::Name),
                  wordColumn<City>("所在", 220, heldCityCell).of<Work>(siteOf),
                  figureColumn<Work>("工期", 160, &EngineeringRow::Days).in("天"),
                  wordColumn<Work>("进度", 360, workState), wordColumn<Work>("每旬耗费", 780, costCell)},
      .sorted = 3,
      .empty = "境内没有可兴的大型工程",
      .open = [](Work work) { showOnMap(siteOf(work)); },
      .openLabel = "前往"};
  if (isOwn(faction)) {
    table.actions = {
        {.label = "前往", .run = [](const std::vector<Work>& works) { showOnMap(siteOf(works.front())); }}};
    table.open = [](Work work) { openCityEngineering(siteOf(work)); };
    table.openLabel = "兴修";
  }
  return table;
}

TableOf<Way> wayTable(Influence faction) {
  const auto end = [](std::string label, Id ExpressWayRow::*city) {
    return wordColumn<Way>(std::move(label), 220,
                           [city](Way way) { return heldCityCell(shownStory().cities[way->*city]); });
  };
  const auto ownEnds = [faction](Way way) {
    const auto holds = [faction](Id city) { return shownStory().cities[city].influence() == faction; };
    return holds(way->Start) + holds(way->End);
  };
  const auto rows = [ownEnds] {
    auto ways = shownStory().reference.city_station2.where([](const ExpressWayRow&) { return true; });
    std::ranges::stable_sort(ways, std::greater(), ownEnds);
    return ways;
  };
  TableOf<Way> table{
      .label = "驰道",
      .rows = rows,
      .columns = {nameColumn<Way>("驰道", 320, &ExpressWayRow::Name), end("起点", &ExpressWayRow::Start),
                  end("终点", &ExpressWayRow::End),
                  wordColumn<Way>("进度", 360, [](Way way) { return stateCell(isBuilt(way), buildingOf(way)); })},
      .counted = "条",
      .open = [](Way way) { showOnMap(shownStory().cities[way->Start]); },
      .openLabel = "前往"};
  if (isOwn(faction))
    table.actions = {{.label = "修建驰道",
                      .run = [faction](const std::vector<Way>& ways) { openExpressWay(faction, *ways.front()); },
                      .allows =
                          [faction](Way way) {
                            return ExpressWayOrder{faction, way}.why().empty();
                          }}};
  return table;
}

}  // namespace

void openEngineeringRecord(Influence faction) {
  openTable({.title = "工程",
             .tabs = {workTable(faction), wayTable(faction), runningWorksTab()},
             .note = ownerNote(faction)});
}
