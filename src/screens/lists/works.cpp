#include "screens/lists/works.hpp"

#include "base/lists.hpp"
#include "realm/affairs/actions/engineering.hpp"
#include "realm/affairs/works/upkeep.hpp"
#include "realm/throne/city/administration.hpp"
#include "realm/throne/city/realm_works.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/faction/resources.hpp"
#include "screens/armies/team_commands.hpp"
#include "screens/commands/city_commands.hpp"
#include "screens/lists/errands.hpp"
#include "screens/map/map.hpp"
#include "stage/theme.hpp"
#include "store/actions.hpp"
#include "store/story.hpp"
#include "toolkit/tables/cells.hpp"

namespace theme = stage::theme;

namespace {

using Work = const EngineeringRow*;
using Way = const ExpressWayRow*;

TableCell doneCell() { return {"已建成", 1., theme::friendly, "done"}; }
TableCell buildingCell(double days) { return {"施工中 · 余" + figureText(days) + "天", 0., 0, "works"}; }

TableCell workState(City site, Work work) {
  if (site->extra.city_engineering == work->ID) return doneCell();
  const Action building = findAction(site, actionStyle::engineering);
  const Id earlier = getEarlierWork(*work);
  if (!building && !isEngineeringDone(site.influence(), earlier))
    return {"须先修" + site.story().reference.city_engineering[earlier].Name, 3., theme::muted};
  if (!building) return {"未动工 · 约" + figureText(CityEngineering{site}.fewestDays()) + "天", 2., theme::muted};
  const bool isRunning = decode<EngineeringWork>(building->Content).running;
  const std::string lack = isRunning ? "" : findWorkShortage(site).name();
  return lack.empty() ? buildingCell(foretellWorkDays(site))
                      : TableCell{"停工，缺" + lack, 0., theme::warning, "warning"};
}

TableCell wayState(const StoryInfo& story, Way way) {
  if (contains(story.config->rules.express_way, way->ID)) return doneCell();
  const Action building = findExpressWayWork(story, way->ID);
  return building ? buildingCell(building->Days) : TableCell{"未动工", 2., theme::muted};
}

TableCell heldCityCell(City city) {
  TableCell cell = factionCell(city.influence());
  return {.text = city.Name(), .flag = cell.flag};
}

TableCell costCell(Work work) { return {describeWorkCost(*work), getWorkCost(*work).money}; }

TableOf<Work> workTable(PlayedGame game) {
  const auto siteOf = [game](Work work) { return game.story().cities[work->CityID]; };
  const auto rows = [game, siteOf] {
    return game.story().reference.city_engineering.where([&](const EngineeringRow& work) {
      return siteOf(&work) && (!game.player() || siteOf(&work).influence() == game.player());
    });
  };
  TableOf<Work> table{
      .label = "大型工程",
      .rows = rows,
      .columns = {nameColumn<Work>("工程", 320, &EngineeringRow::Name),
                  wordColumn<City>("所在", 220, heldCityCell).of<Work>(siteOf),
                  wordColumn<Work>("进度", 360, [siteOf](Work work) { return workState(siteOf(work), work); }),
                  wordColumn<Work>("每旬耗费", 780, costCell)},
      .sorted = 2,
      .empty = "境内没有可兴的大型工程",
      .open = [siteOf](Work work) { showOnMap(siteOf(work)); },
      .openLabel = "前往"};
  if (game.player()) {
    table.actions = {
        {.label = "前往", .run = [siteOf](const std::vector<Work>& works) { showOnMap(siteOf(works.front())); }}};
    table.open = [siteOf, game](Work work) { openCityEngineering(siteOf(work), game); };
    table.openLabel = "兴修";
  }
  return table;
}

TableOf<Way> wayTable(PlayedGame game) {
  const StoryInfo& story = game.story();
  const auto end = [&story](std::string label, Id ExpressWayRow::*city) {
    return wordColumn<Way>(std::move(label), 220,
                           [&story, city](Way way) { return heldCityCell(story.cities[way->*city]); });
  };
  const auto ownEnds = [game](Way way) {
    const auto holds = [game](Id city) { return game.story().cities[city].influence() == game.player(); };
    return holds(way->Start) + holds(way->End);
  };
  const auto rows = [&story, ownEnds] {
    auto ways = story.reference.city_station2.where([](const ExpressWayRow&) { return true; });
    std::ranges::stable_sort(ways, std::greater(), ownEnds);
    return ways;
  };
  TableOf<Way> table{.label = "驰道",
                     .rows = rows,
                     .columns = {nameColumn<Way>("驰道", 320, &ExpressWayRow::Name), end("起点", &ExpressWayRow::Start),
                                 end("终点", &ExpressWayRow::End),
                                 wordColumn<Way>("进度", 360, [&story](Way way) { return wayState(story, way); })},
                     .counted = "条",
                     .open = [&story](Way way) { showOnMap(story.cities[way->Start]); },
                     .openLabel = "前往"};
  if (game.player())
    table.actions = {{.label = "修建驰道",
                      .run = [game](const std::vector<Way>& ways) { openExpressWay(*ways.front(), game); },
                      .allows =
                          [game](Way way) {
                            return ExpressWayOrder{game.player(), way}.why().empty();
                          }}};
  return table;
}

}  // namespace

void openEngineeringRecord(PlayedGame game) {
  openTable({.title = "工程",
             .tabs = {workTable(game), wayTable(game), runningWorksTab(game.story())},
             .note = ownerNote(Realm(game))});
}
