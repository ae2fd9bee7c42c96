#include "screens/lists/cities.hpp"

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/affairs/governing/city_events.hpp"
#include "realm/affairs/treasury/income.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/households.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/city/siege.hpp"
#include "realm/world/city/statistics.hpp"
#include "realm/world/faction/faction.hpp"
#include "screens/city/building.hpp"
#include "screens/city/figures.hpp"
#include "screens/city/tidings.hpp"
#include "screens/commands/city_commands.hpp"
#include "screens/map/affairs.hpp"
#include "screens/map/map.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/tables/cells.hpp"

namespace theme = stage::theme;

namespace {

using Cities = std::vector<City>;

Cities placesOf(const Realm& realm, const std::function<bool(City)>& passes) {
  Cities cities = realm.faction ? filtered(getInfluenceCity(realm.faction), passes) : realm.story.cities.where(passes);
  std::ranges::stable_sort(cities, std::greater(),
                           [](City city) { return std::pair(isGetPosition(city), double{city->People}); });
  return cities;
}

TableCell nameCell(City city) {
  TableCell cell = cityCell(city);
  if (isCapital(city)) cell.colour = theme::own;
  if (isCapital(city)) cell.text += " ★";
  if (isGetPosition(city)) cell.sign = "place";
  return cell;
}

TableCell eventCell(City city) {
  if (isSurround(city)) return {"围城", 0., theme::foe, "foe"};
  const std::string& name = getCityEvent(city);
  if (city->EventID == cityEvent::war) return {name, 1., theme::foe, "foe"};
  if (getCityEventValue(city) < 0) return {name, 2., theme::warning, "warning"};
  if (getCityEventValue(city) > 0) return {name, 3., theme::friendly, "good"};
  return {"平安", 4., theme::muted};
}

// What happens there; where all is quiet, the first thing that its lord could do.
TableCell affairCell(City city, const std::optional<PlayedGame>& game) {
  constexpr double quiet = 4;
  TableCell event = eventCell(city);
  if (!game || !isCity2Player(city) || event.key != decltype(event.key)(quiet)) return event;
  const std::vector<Tiding> tidings = getTidings(city, *game);
  if (tidings.empty()) return event;
  const Tiding& first = tidings.front();
  const bool isDanger = first.colour == theme::foe, isWant = first.colour == theme::warning;
  return {first.brief.empty() ? first.text : first.brief,
          isDanger ? 0
          : isWant ? 2
                   : quiet - .5,
          isDanger || isWant ? first.colour : theme::muted, first.sign};
}

TableCell levelCell(City city) { return {getLevelName(city), -1. * getCityLevelValue(city)}; }

Column<City> peopleColumn() { return countColumn<City>("人口", 160, &CityRow::People); }

Column<City> reservesColumn() { return countColumn<City>("兵役", 160, &CityRow::NormalSoldier); }

struct EconomyYear {
  int year = 0;
  std::vector<const CityYear*> cities;
};

// A year counts for the faction that held the city when it began.
std::vector<EconomyYear> economyYearsOf(Influence faction) {
  std::map<int, EconomyYear, std::greater<>> years;
  for (const CityDataRow& city : faction.story().cityData)
    for (const auto& [number, figures] : city.Content) {
      if (figures.id != faction->ID) continue;
      const int year = toInt(parseNumber(number.text()));
      years[year].year = year;
      years[year].cities.push_back(&figures);
    }
  std::vector<EconomyYear> latestFirst;
  for (auto& [year, figures] : years) latestFirst.push_back(std::move(figures));
  return latestFirst;
}

constexpr std::pair<const char*, double CityYear::*> economyFigures[] = {
    {"辖区人口", &CityYear::p},  {"每样产值", &CityYear::pv}, {"年税", &CityYear::tv},  {"收成", &CityYear::fv},
    {"商贸得利", &CityYear::fu}, {"朝廷投入", &CityYear::bm}, {"输入", &CityYear::tri}, {"输出", &CityYear::tre}};

}  // namespace

Cities getListedCities(const Realm& realm, Look group) {
  return placesOf(realm, [group](City city) { return city.isMatchCityLook(group); });
}

TableOf<City> cityTable(std::string label, std::function<Cities()> rows, std::vector<Column<City>> columns) {
  columns.insert(columns.begin(), nameColumn<City>("名称", 210, nameCell));
  return {.label = std::move(label),
          .rows = std::move(rows),
          .columns = std::move(columns),
          .counted = "处",
          .empty = "没有此类据点",
          .open = [](City city) { showOnMap(city); },
          .openLabel = global().myMainGame ? "前往" : "查看"};
}

void openInfluenceCity(Realm realm) {
  const auto game = playedGame(realm.story);
  const auto area = wordColumn<City>("郡", 150, [](City city) { return wordCell(getCityAreaName(city)); });
  const auto owner = wordColumn<City>("势力", 200, [](City city) { return factionCell(city.influence()); });
  const auto level = wordColumn<City>("等级", 130, levelCell);
  const auto kind = wordColumn<City>("类型", 170, [](City city) { return getCityLook(city); });
  const auto governor = wordColumn<City>("太守", 230, [](City city) { return heroCell(city.Leader()); });
  const auto parent = wordColumn<City>("附属于", 180, [](City city) {
    return cityCell(isPassMainCity(city) ? isPassMainCity(city) : isAttachedCity(city));
  });
  const auto officials = countColumn<City>("官员", 120, [](City city) { return getCityHero2Offical(city).size(); });
  const auto defenders = countColumn<City>("守军", 150, getArmyCount2Defense);
  const auto walls = figureColumn<City>("城防", 120, [](City city) { return countCell(city->ChengFang); });
  const auto tax = countColumn<City>("月税", 160, getExpectedTax).in("两");
  const auto food = figureColumn<City>("存粮", 160, foodDaysCell);
  const auto event = wordColumn<City>("时事", 190, eventCell);
  const auto affair = wordColumn<City>("要务", 300, [game](City city) { return affairCell(city, game); });
  const auto people = peopleColumn(), reserves = reservesColumn();

  const auto tab = [&](std::string label, std::function<bool(City)> passes, std::vector<Column<City>> columns) {
    columns.insert(columns.begin(), realm.faction ? area : owner);
    auto table = cityTable(
        std::move(label), [realm, passes] { return placesOf(realm, passes); }, std::move(columns));
    // The list stays open below, for the next city.
    const auto enter = [game](const Cities& chosen) {
      const City city = chosen.front(), shown = isAttachedCity(city) ? isAttachedCity(city) : city;
      setMapPosition3(shown.point());
      showCityAffair(city, *game);
    };
    if (game) table.actions = {{.label = "事务", .run = enter, .sign = "city", .key = "E"}};
    return table;
  };
  const auto is = [](Look group) { return [group](City city) { return city.isMatchCityLook(group); }; };
  const auto isGate = [](City city) {
    return city.isMatchCityLook(Look::mainCity) && !city.isMatchCityLook(Look::city);
  };
  const auto isOther = [](City city) {
    return !isAnyLook(city, {Look::mainCity, Look::city, Look::town, Look::village, Look::emptyPlot});
  };
  auto mainCities =
      tab("城池", is(Look::mainCity),
          {level.wide(110), governor, officials.wide(90), people, defenders, tax, food.wide(130), affair});
  if (game && realm.faction == game->player()) {
    const auto build = [game](const Cities& shown) { askToBuildIn(shown, *game); };
    const auto direct = [game](const Cities& shown) { openCommonPolicy(shown, *game); };
    mainCities.actions.push_back({.label = "各城要务", .run = direct, .sign = "task", .key = "P", .needsRow = false});
    mainCities.actions.push_back({.label = "全部营建", .run = build, .sign = "works", .key = "B", .needsRow = false});
  }
  openTable(
      {.title = "城市",
       .tabs = {mainCities,
                tab("港关", isGate,
                    {kind.wide(110), parent.wide(150), governor, officials, people, defenders, walls, tax, affair}),
                tab("镇", is(Look::town), {people, reserves, defenders, tax, event}),
                tab("村", is(Look::village), {people, reserves, defenders, tax, event}),
                tab("其他", isOther, {kind, parent, people, defenders})},
       .note = ownerNote(realm)});
}

void openInfluencePeopleDetails(Realm realm) {
  const auto rows = [realm] { return placesOf(realm, [](City city) { return city->People > 0; }); };
  const auto figures = [rows]() -> std::vector<KeyFigure> {
    const Cities cities = rows();
    return {{"people", "人口", sumOf(cities, [](City city) { return city->People; }), "人"},
            {"food", "农民", roundHalfUp(sumOf(cities, getCityFarmer)), "人"},
            {"works", "工匠", roundHalfUp(sumOf(cities, getCityWorker)), "人"},
            {"caravan", "商人", roundHalfUp(sumOf(cities, getCityBusinessMan)), "人"}};
  };
  openTable(
      {.title = "人口",
       .tabs = {cityTable("", rows,
                          {wordColumn<City>("类型", 150, [](City city) { return getCityLook(city); }),
                           gauged(peopleColumn().wide(240), rows()),
                           countColumn<City>("户数", 160, [](City city) { return city.household(); }),
                           countColumn<City>("农民", 160, getCityFarmer), countColumn<City>("工匠", 160, getCityWorker),
                           countColumn<City>("商人", 160, getCityBusinessMan), reservesColumn()})},
       .note = ownerNote(realm),
       .figures = figures});
}

void openEconomyStatistics(Influence faction) {
  const int thisYear = faction.story().date().year();
  const auto yearCell = [](const EconomyYear& row) { return TableCell{getYearFormation(row.year), 1. * row.year}; };
  TableOf<EconomyYear> years{.label = "历年",
                             .rows = [faction] { return economyYearsOf(faction); },
                             .columns = {nameColumn<EconomyYear>("年份", 210, yearCell)},
                             .counted = "年"};
  auto cities = cityTable("本年各城", [faction] { return getListedCities(faction, Look::mainCity); }, {});
  for (const auto& [label, member] : economyFigures) {
    const auto figure = member;
    const auto ofCity = [=](City city) { return getCityData2Value(city, thisYear, figure); };
    const auto ofYear = [=](const EconomyYear& row) {
      return countCell(sumOf(row.cities, [=](const CityYear* city) { return city->*figure; }));
    };
    cities.columns.push_back(countColumn<City>(label, 180, ofCity));
    years.columns.push_back(figureColumn<EconomyYear>(label, 180, ofYear));
  }
  openTable({.title = "经济", .tabs = {cities, years}, .note = ownerNote(faction)});
}
