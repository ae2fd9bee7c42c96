/*
 * Checks movement on the world map: terrain lookup, route search between points and cities, and
 * the questions of which city is near and whether an army has reached it. Points are in map units
 * and cells are 64 units wide, so the tests keep converting between the two. Searches remember
 * their results, and a change of terrain must make them forget. The player's cities search the
 * ground directly, while the computer's join stored ways between neighbours where they can.
 */
#include "base/lists.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/army/two_factions.hpp"
#include "realm/world/city/neighbours.hpp"
#include "realm/world/ways/nearest.hpp"
#include "realm/world/ways/routes.hpp"
#include "support/scenario.hpp"

using Ways = TwoFactions;

TEST_F(Ways, TheGridAnswersFromTheStoredMatrix) {
  story.config->MoveColumns = 3;
  story.config->MoveRows = 3;
  // The line break and the blank are dropped, which leaves 023457 in two rows of three. Index 1
  // then becomes road, and index 6 lies just past the end and changes nothing.
  story.config->MapMatrix = "023\n4 57";
  refreshMatrix(story);
  changeMapMatrix(story, 1, terrain::road);
  changeMapMatrix(story, 6, terrain::road);
  EXPECT_EQ(story.config->MapMatrix, "063457");

  struct Case {
    MapPoint point;
    char code;
    bool isPassable, isWater;
  };
  // A coordinate of -63 is still cut to column 0. {128, 64} is column 2 of row 1, index 5. The
  // last point would overflow an int, so it has to be caught before it is turned into a cell.
  for (const Case& one : {Case{{-63, 0}, '0', false, false},
                          {{127, 63}, '6', true, false},
                          {{192, 0}, '4', true, true},  // just past a row begins the next
                          {{128, 64}, '7', false, false},
                          {{0, 128}, terrain::unknown, false, false},
                          {{1e300, -1e300}, terrain::unknown, false, false}}) {
    EXPECT_EQ(getBlockNumber(story, one.point), one.code) << one.point.x;
    EXPECT_EQ(isMoveBlock(story, one.point), one.isPassable) << one.point.x;
    EXPECT_EQ(isWaterBlock(story, one.point), one.isWater) << one.point.x;
  }
}

TEST_F(Ways, PointsAreClampedAndLeadingCellsDropped) {
  // The start is clamped to {0, 0} and then left out, since the army already stands there; skip =
  // 0 keeps it. A route within one cell is therefore empty.
  EXPECT_EQ(findPath2(story, {-500, -500}, {130, 10}), (Route{{1, 0}, {2, 0}}));
  EXPECT_EQ(findPath2(story, {-500, -500}, {130, 10}, {.skip = 0}), (Route{{0, 0}, {1, 0}, {2, 0}}));
  // Column 99 is the last one, so the far end is clamped to it. The start, 6300 / 64, lies in
  // column 98.
  EXPECT_EQ(findPath2(story, {6300, 0}, {1e9, 0}), (Route{{99, 0}}));
  EXPECT_TRUE(findPath2(story, {10, 10}, {20, 20}).empty());
}

TEST_F(Ways, ABlockedEndGivesWayToTheNearestCellBesideItAndOldRoutesAreForgotten) {
  // Asking once before the ground changes puts a route in memory; otherwise the next lines could
  // not show that it is forgotten.
  ASSERT_EQ(findPath(story, {0, 0}, {5, 5}).back(), (MoveCell{5, 5}));
  setGround({5 * 64, 5 * 64}, terrain::blocked);
  EXPECT_EQ(findPath(story, {0, 0}, {5, 5}).back(), (MoveCell{4, 4}));
  // The blocked start gives way to {6, 6}, which is left out as the first cell, so the route
  // begins at {7, 7}.
  EXPECT_EQ(findPath(story, {5, 5}, {9, 9}).front(), (MoveCell{7, 7}));
  wallIn({5 * 64, 5 * 64});
  EXPECT_TRUE(findPath(story, {0, 0}, {5, 5}).empty());
}

TEST_F(Ways, ThePlayerSearchesFartherWhateverWasAskedBefore) {
  // A wall down column 50 through rows 0 to 44 on a map 100 columns wide, which forces a long
  // detour round its lower end.
  for (int row = 0; row < 45; ++row) changeMapMatrix(story, row * 100 + 50, terrain::blocked);
  EXPECT_TRUE(findPath(story, {45, 0}, {55, 0}, {.player = false}).empty());
  EXPECT_FALSE(findPath(story, {45, 0}, {55, 0}, {.player = true}).empty());
  // The same question as the first, after the player's success: the kept answer must not be shared
  // between the two limits.
  EXPECT_TRUE(findPath(story, {45, 0}, {55, 0}, {.player = false}).empty());
}

TEST_F(Ways, CitiesUseTheirStoredWaysAndTheComputerJoinsThem) {
  // The numbers are indexes into the map, so 1, 2, 3 are the first cells of row 0. Each pair is
  // stored in one direction only and read backwards for the other.
  define(story.reference.path, R"({"ID": "C1C2", "Path": [1, 2, 3]})");
  define(story.reference.path, R"({"ID": "C3C2", "Path": [5, 4, 3]})");
  home.edit().NearCity = {border->ID};
  border.edit().NearCity = {home->ID, enemyBorder->ID};
  enemyBorder.edit().NearCity = {border->ID, enemyHome->ID};
  enemyHome.edit().NearCity = {enemyBorder->ID};

  EXPECT_EQ(findPath2City(home, border), (Route{{1, 0}, {2, 0}, {3, 0}}));
  EXPECT_EQ(findPath2City(border, home), (Route{{3, 0}, {2, 0}, {1, 0}}));
  // Two stored ways joined over border: 5, 4, 3 and then 3, 2, 1, where the common cell 3 may
  // appear only once.
  EXPECT_EQ(findPath2City(enemyBorder, home), (Route{{5, 0}, {4, 0}, {3, 0}, {2, 0}, {1, 0}}));
  EXPECT_EQ(findPath2City(home, enemyHome).size(), 30u) << "the player's city searches";
  EXPECT_EQ(findPath2City(enemyHome, home).size(), 30u) << "and the computer's where no stored way leads";
  EXPECT_TRUE(findPath2City(home, {}).empty());

  // A blocked neighbour makes the stored way unusable, on its own and as a part of a longer one,
  // so both fall back to a search. Once home is walled in, the search finds nothing either.
  border.edit().extra.block_city = {home->ID};
  EXPECT_EQ(findPath2City(home, border), findPath2(story, home.point(), border.point()));
  EXPECT_EQ(findPath2City(enemyBorder, home), findPath2(story, enemyBorder.point(), home.point()));
  wallIn(home.point());
  EXPECT_TRUE(findPath2City(enemyBorder, home).empty());
}

TEST(ShippedWays, TheComputerReachesEveryNeighbourOfANeighbourStepByStep) {
  const auto story = loadScenario();
  // With no player faction every city counts as the computer's, so the stored ways are used
  // throughout.
  story->config->InfluenceID = {};
  const MoveGrid grid = moveGrid(*story);
  const auto mainNeighbours = [](City city) {
    return filtered(getNearCity(city), [](City near) { return near.isMatchCityLook(Look::mainCity); });
  };
  int checked = 0;
  for (City from : story->cities.all()) {
    if (!from.isMatchCityLook(Look::city)) continue;
    const std::vector<City> neighbours = mainNeighbours(from);
    if (neighbours.empty()) continue;
    for (City to : mainNeighbours(neighbours.back())) {
      if (to == from) continue;
      const Route route = findPath2City(from, to);
      ASSERT_FALSE(route.empty()) << from->Name << to->Name;
      EXPECT_LT(distance(grid.cornerOf(route.back()), to.point()), 150) << from->Name << to->Name;
      // A step may change each coordinate by at most one. A larger leap would betray a gap where
      // two stored ways were joined.
      const auto leaps = [](MoveCell a, MoveCell b) { return std::abs(a.x - b.x) > 1 || std::abs(a.y - b.y) > 1; };
      EXPECT_EQ(std::ranges::adjacent_find(route, leaps), route.end()) << from->Name << to->Name;
      ++checked;
    }
  }
  // Guards against a loop that skips everything and passes without having checked a route.
  EXPECT_GT(checked, 100);
}

TEST(ShippedWays, AnArmyFindsItsWayAcrossTheWholeLand) {
  const auto story = loadScenario();
  const MoveGrid grid = moveGrid(*story);
  const auto named = [&](const char* name) {
    return story->cities.where([=](City city) { return city->Name == name && city.isMatchCityLook(Look::city); }).at(0);
  };
  const City goal = named("饶乐");
  const MapPoint start = named("夜郎").point();
  EXPECT_TRUE(findPath2(*story, start, goal.point()).empty()) << "too far for one search";
  // findPath2 gives up on this distance, as the check above shows, while findFarPath has to get
  // within 150 units of the goal, a little over two cells.
  const Route way = findFarPath(start, goal);
  ASSERT_FALSE(way.empty());
  EXPECT_LT(distance(grid.cornerOf(way.back()), goal.point()), 150);
}

TEST_F(Ways, NearestCitiesLeaveOutFacilitiesAndWhatIsNotChosen) {
  // The facility stands on the very point that is asked about and would come first if facilities
  // counted. The city FAR has a PositionX of -1 and is left out as well.
  realm.facility("F1", border, "L77"_id, R"({"PositionX": 1300, "PositionY": 640})");
  realm.city("FAR", han, R"({"PositionX": -1, "PositionY": 200})");
  const City town = realm.city("TOWN", han, R"({"LookID": "L9", "PositionX": 1400, "PositionY": 640})");
  const auto cities = [&](CityChoice choice) {
    std::vector<City> found;
    for (const CityDistance& near : getNearestCityFromPosition(story, {1300, 640}, choice)) found.push_back(near.city);
    EXPECT_EQ(getNearestCity(story, {1300, 640}, choice), found.front());
    return found;
  };
  EXPECT_EQ(cities({}), (std::vector{border, town, enemyBorder, home, enemyHome}));
  // The choice names a look, a faction and one city to leave out. The town is no main city and the
  // last two belong to the enemy, so home remains.
  EXPECT_EQ(cities({Look::mainCity, han->ID, border->ID}), std::vector{home});
}

TEST_F(Ways, TilesKnowOfPlacesFoundedAndRemoved) {
  const auto placesAround = [&] {
    std::size_t count = 0;
    for (const auto cities : getCitiesOfTilesAround(story, home.point(), 1024)) count += cities.size();
    return count;
  };
  EXPECT_EQ(placesAround(), 2u);
  // Removal has to reach the tiles too, or the dead city would still be counted. The new city is
  // founded far beyond the radius of 1024.
  story.cities.remove(border);
  realm.city("FAR", han, R"({"PositionX": 5000, "PositionY": 5000})");
  EXPECT_EQ(placesAround(), 1u);
}

TEST_F(Ways, AnArmyIsCloseToACityByItsPlaceOrItsNextFiveCells) {
  const Army army = field(home, {940, 640});
  EXPECT_TRUE(isHitAction(home, army));
  home.edit().extra.pass_main = border->ID;
  // The army has not moved: home merely belongs to a pass_main now, and then its place alone no
  // longer counts.
  EXPECT_FALSE(isHitAction(home, army));

  setMovePath(army, findPath2(story, {1280 - 9 * 64, 640}, border.point()));
  // Taking the army far away leaves only its route to decide.
  army.point({0, 0});
  EXPECT_TRUE(isHitAction2(border, army));
  // From nine cells off the fifth cell ahead is column 16, 256 units short of border at 1280. From
  // ten cells off it is column 15, 320 units short and out of reach.
  setMovePath(army, findPath2(story, {1280 - 10 * 64, 640}, border.point()));
  EXPECT_FALSE(isHitAction2(border, army));
}

TEST_F(Ways, WhoComesAbreastOfAPassIsOnHisWayThroughItUntilHeIsCalledOff) {
  const Army army = field(home, {1280, 768});
  setMovePath(army, {{18, 12}, {19, 12}, {20, 12}, {21, 12}, {22, 12}});
  // The army runs along row 12, two rows below the pass, and the third call takes it past column
  // 20, where border lies.
  for (int cell = 18; cell <= 20; ++cell) passCell(army);
  EXPECT_TRUE(isHitAction2(border, army));
  // The new route holds the same two cells that were left of the old one, so the answer can only
  // come from what the army had passed, which a new route wipes out.
  setMovePath(army, {{21, 12}, {22, 12}});
  EXPECT_FALSE(isHitAction2(border, army));
}
