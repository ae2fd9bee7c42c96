/*
 * Builds rows for a hand-made world and adds them to the story's tables. A maker lays JSON layers
 * over one another: the defaults, then what follows from its arguments, such as the owner or
 * position, then the caller's columns. Links are taken from the handles passed in, so a faction
 * comes before its cities and a city before its officers. The constructor prepares the reference
 * tables, the calendar and an empty map.
 */
#include "support/small_realm.hpp"

#include <fmt/format.h>

#include <stdexcept>

#include "realm/world/ways/grid.hpp"
#include "store/json_rows.hpp"
#include "support/scenario.hpp"

namespace {

constexpr int firstRound = 200 * roundsPerYear;
constexpr int cells = 100;
constexpr int cellSize = 64;

constexpr std::string_view factionDefaults = R"({"StyleID": "S5", "isShow": 1, "Money": 100000, "Food": 100000,
  "FoodPrice": 100, "Famous": 100, "Color": "0xB03020", "TextColor": "0xFFFFFF"})";
constexpr std::string_view cityDefaults = R"({"LookID": "L2", "LevelID": "L5", "Area": 100000, "People": 100000,
  "Tax": 10, "NormalSoldier": 5000, "ArmyCount": 5000, "FoodPrice": 100, "ArmyStyle": "B002", "BoatStyle": "Boat001",
  "NongGeng": 100, "XuMu": 100, "GongYi": 100, "JunShi": 100, "WuQi": 100, "YiShu": 100, "JianZhu": 100, "XueShu": 100,
  "ZongJiao": 100, "KaiHua": 100, "HangHai": 100, "YiXue": 100, "MinZhong": 500, "NongYe": 500, "GongYe": 500,
  "ShangYe": 500, "ChengFang": 500, "ZhiAn": 500, "MinSheng": 500, "ShengYu": 500})";
constexpr std::string_view officerDefaults = R"({"FamilyName": "张", "HealthyID": "H2", "StatusID": "S4", "isShow": 1,
  "Control": 70, "Power": 70, "Intelligence": 70, "Knowledge": 70, "Honor": 90, "Friendly": 500, "ArmyCount": 10000,
  "PhotoPath": {"personality": "P2", "ambition": "A3", "gift": "G3", "quality": "Q3"}})";
constexpr std::string_view armyDefaults = R"({"ArmyStyle": "B002,,,,", "ArmyCount": "5000,0,0,0,0",
  "BoatStyle": "Boat001", "ArmyType": "T1", "Status": "S1", "Morale": 80})";

// A row from its defaults, from what the caller's other arguments say, and from the caller's own columns.
template <class R> R rowOf(std::string_view id, std::initializer_list<std::string_view> layers) {
  // Layers are applied in order, so a later one overrides an earlier one. A problem in a layer is
  // thrown together with the row's ID, which shows the faulty call in a test.
  R row;
  row.ID = Id(id);
  for (const std::string_view json : layers)
    if (const Problem problem = fillRow(fieldsOf<R>(), json, &row); !problem.empty())
      throw std::invalid_argument(fmt::format("{}: {}", id, problem));
  return row;
}

void copyShippedReference(Reference& to) {
  // The scenario is loaded once, on first use, and serves all later realms in the process. Both
  // sides are the same type, so index i means the same table, and the untyped row pointers fit.
  static const auto shipped = loadScenario();
  for (std::size_t i = 0; i < to.tables.size(); ++i)
    for (const void* row : shipped->reference.tables[i]->rows()) to.tables[i]->addCopy(row);
}

}  // namespace

SmallRealm::SmallRealm() {
  copyShippedReference(story.reference);
  story.reference.path.removeIf([](const PathRow&) { return true; });  // they belong to the shipped map
  story.config->ID = "TEST"_id;
  story.config->BaseInfoPath = "data/Han_info.sqlite";
  story.config->GameRound = firstRound;
  story.config->MoveColumns = story.config->MoveRows = cells;
  story.config->MoveUnitWidth = story.config->MoveUnitHeight = cellSize;
  story.config->MapColumns = story.config->MapRows = 10;
  // Each of the 10 map units is 100 * 64 / 10 = 640 points wide, so map and movement grid cover
  // the same 6400 points.
  story.config->MapUnitWidth = story.config->MapUnitHeight = cells * cellSize / 10;
  story.config->MapMatrix.assign(cells * cells, terrain::land);
}

Influence SmallRealm::faction(std::string_view id, std::string_view columns) {
  // The precision .2 cuts the flag to two characters: "HAN" flies "HA".
  const auto given = fmt::format(R"({{"InfluenceName": "{0}", "FlagName": "{0:.2}"}})", id);
  return story.influences.add(rowOf<InfluenceRow>(id, {factionDefaults, given, columns}));
}

Influence SmallRealm::player(std::string_view id, std::string_view columns) {
  story.config->InfluenceID = Id(id);
  return faction(id, columns);
}

City SmallRealm::city(std::string_view id, Influence lord, std::string_view columns) {
  constexpr std::size_t spacing = 10 * cellSize;
  constexpr std::size_t perRow = 9;
  // Counts the cities that belong to no other, so facilities take no place in the layout. City 0
  // lies at (640, 640), city 8 at (5760, 640), and city 9 starts the next row at (640, 1280). Nine
  // to a row keeps them inside the map's 6400 points.
  const std::size_t number = story.attachedCities.count({});
  const auto given = fmt::format(R"({{"Name": "{}", "InfluenceID": "{}", "PositionX": {}, "PositionY": {}}})", id,
                                 lord->ID.text(), (number % perRow + 1) * spacing, (number / perRow + 1) * spacing);
  return story.cities.add(rowOf<CityRow>(id, {cityDefaults, given, columns}));
}

City SmallRealm::facility(std::string_view id, City parent, Id look, std::string_view columns) {
  // BuildingID ties the place to its parent, whose faction and area it shares. The -1 coordinates
  // stand in for a position of its own, and the zeros undo the garrison from the city defaults.
  const auto given = fmt::format(R"({{"InfluenceID": "{}", "BuildingID": "{}", "LookID": "{}", "AreaID": "{}",
    "PositionX": -1, "PositionY": -1, "People": 1000, "NormalSoldier": 0, "ArmyCount": 0}})",
                                 parent->InfluenceID->text(), parent->ID.text(), look.text(), parent->AreaID->text());
  return story.cities.add(rowOf<CityRow>(id, {cityDefaults, given, columns}));
}

Hero SmallRealm::officer(std::string_view id, City home, std::string_view columns) {
  // Born 30 years ago and due to die in 40, unless the caller's columns say otherwise.
  const auto given = fmt::format(R"({{"Name": "{0}", "InfluenceID": "{1}", "IdentityID": "{2}", "Position": "{3}",
    "Place": "{3}", "BirthRound": {4}, "DeathRound": {5}}})",
                                 id, home->InfluenceID->text(), home->InfluenceID ? "I2" : "I1", home->ID.text(),
                                 story.round() - 30 * roundsPerYear, story.round() + 40 * roundsPerYear);
  return story.heroes.add(rowOf<HeroRow>(id, {officerDefaults, given, columns}));
}

Hero SmallRealm::ruler(std::string_view id, City home, std::string_view columns) {
  const Hero hero = officer(id, home, columns);
  // Written after the row is made, so it wins over an IdentityID in the caller's columns. The home
  // needs a faction: a write through an empty handle is lost, and nobody would lead.
  hero.edit().IdentityID = "I5"_id;
  home.influence().edit().LeaderID = hero->ID;
  return hero;
}

Army SmallRealm::army(std::string_view id, Hero leader, std::string_view columns) {
  // The army starts where its leader is. Without a leader the lookup finds no city, the links stay
  // empty, and the caller has to place the army.
  const City home = story.cities[leader->Position];
  const auto given = fmt::format(R"({{"Name": "{0}", "LeaderID": "{1}", "InfluenceID": "{2}", "Position": "{3}",
    "FromCity": "{3}", "RetreatCity": "{3}", "ArmyX": {4}, "ArmyY": {5}, "AddRound": {6}}})",
                                 id, leader->ID.text(), leader->InfluenceID->text(), home->ID.text(), home->PositionX,
                                 home->PositionY, story.round());
  return story.armies.add(rowOf<ArmyRow>(id, {armyDefaults, given, columns}));
}

Item SmallRealm::item(std::string_view id, Influence owner, std::string_view columns) {
  const auto given = fmt::format(R"({{"Name": "{}", "InfluenceID": "{}", "isShow": 1}})", id, owner->ID.text());
  return story.items.add(rowOf<ItemRow>(id, {given, columns}));
}
