#include "realm/affairs/battle/march.hpp"

#include "realm/game/turn/turn.hpp"
#include "realm/game/turn/unattended.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/army/two_factions.hpp"
#include "realm/world/ways/routes.hpp"
#include "store/actions.hpp"
#include "store/map_event.hpp"
#include "store/news.hpp"

namespace {

class March : public TwoFactions {
 protected:
  March() { story.reference.army_style.edit(standardArmyStyle)->Speed = 250; }  // 150 a day under these officers

  Army marching(City city, MapPoint from, MapPoint to, std::string_view columns = "") {
    const Army army = field(city, from, columns);
    setMovePath(army, findPath2(story, from, to));
    return army;
  }
  void playDays(Army army, int days) {
    for (int day = 0; day < days; ++day) doAction(army);
  }
  using Way = std::vector<MapPoint>;
};

}  // namespace

TEST_F(March, ADayEndsInTheMiddleOfACellAndTheNextGoesOnFromThere) {
  const Army army = marching(home, {0, 0}, {256, 256});
  playDays(army, 3);
  ASSERT_EQ(story.news.events.size(), 2u);
  EXPECT_EQ(story.news.events[0].who, army->ID);
  EXPECT_EQ(story.news.events[0].way, (Way{{0, 0}, {64, 64}, {128, 128}, {150, 150}}));
  EXPECT_EQ(story.news.events[1].way, (Way{{150, 150}, {192, 192}, {256, 256}}));
  EXPECT_EQ(army->extra.moved_position.size(), 4u);
}

TEST_F(March, ADayDoesNotEndInTheWaterOrOnTheMountainBesideASlantingWay) {
  for (const char beside : {terrain::land, terrain::water, terrain::blocked}) {
    setGround({128, 64}, beside);
    const Army army = marching(home, {0, 256}, {256, 0});
    doAction(army);
    EXPECT_EQ(army.point(), (beside == terrain::land ? MapPoint{150, 106} : MapPoint{192, 64})) << beside;
  }
}

TEST_F(March, ItStepsAroundAnotherArmyButNotAtTheDaysEnd) {
  field(home, {64, 64});
  field(home, {130, 64});
  setGround({64, 128}, terrain::blocked);
  doAction(marching(home, {0, 64}, {640, 64}));
  EXPECT_EQ(story.news.events.at(0).way, (Way{{0, 64}, {64, 0}, {128, 0}, {150, 64}}));
}

TEST_F(March, SomeArmiesDoNotMove) {
  for (const char* columns : {R"({"Status": "S3"})", R"({"ArmyType": "T5"})", R"({"ArmyType": "T13"})", ""}) {
    const Army army = marching(home, {0, 0}, {640, 0}, columns);
    if (!*columns) addAction(story, "R71"_id, 5, {R"({"army": "A4"})"});  // away on a forced march
    doAction(army);
    EXPECT_EQ(army.point(), MapPoint{}) << columns;
  }
}

TEST_F(March, ItFindsItsWayToItsOwnCityAndEntersWithin150Points) {
  const Army army = field(home, {1280 - 150, 640}, R"({"TargetCity": "C2"})");
  doAction(army);
  EXPECT_TRUE(army->isOut);
  playDays(army, 2);
  EXPECT_EQ(army.CityPosition(), border);
  EXPECT_EQ(story.news.events.back().kind, MapEvent::entered);
  EXPECT_EQ(story.news.events.back().whom, border->ID);
}

TEST_F(March, ATargetThatHasTurnedHostileIsAttackedFromItsRangeButACaravanWalksIn) {
  const Army army = field(home, {1000, 640}, R"({"TargetCity": "C3"})");
  doAction(army);
  EXPECT_EQ(army->AttackCity, enemyBorder->ID);
  setMovePath(army, findPath2(story, army.point(), enemyBorder.point()));
  playDays(army, 10);
  EXPECT_GT(distance(army.point(), enemyBorder.point()), 50);
  EXPECT_LE(distance(army.point(), enemyBorder.point()), 200);

  const Army caravan = field(home, {1000, 640}, R"({"ArmyType": "T2", "TargetCity": "C3"})");
  playDays(caravan, 10);
  EXPECT_FALSE(caravan);
}

TEST_F(March, AHostilePassStopsAllButThePlayersRetreat) {
  realm.city("PASS", chu, R"({"LookID": "L42", "PositionX": 1000, "PositionY": 3000})");
  for (const bool retreats : {false, true}) {
    const Army army = marching(home, {0, 3072}, {2048, 3072});
    setOrder(army, {retreats ? ArmyOrder::retreat : ArmyOrder::march, {}, army->MovePath});
    playDays(army, 20);
    EXPECT_EQ(army->ArmyX > 1000, retreats);
    if (retreats) continue;
    setOrder(army, {ArmyOrder::march, {}, findPath2(story, army.point(), {0, 3072})});
    playDays(army, 20);
    EXPECT_EQ(army.point(), (MapPoint{0, 3072})) << "who is called off leaves it";
  }
}

TEST_F(March, AtTheEndOfItsWayThePlayersArmyDigsInAndTheComputersGoesHome) {
  const Army ours = marching(home, {0, 0}, {256, 0}, R"({"Content": {"reach_action": 2}})");
  doAction(ours);
  EXPECT_EQ(ours->ArmyType, armyType::battle);
  doAction(ours);
  EXPECT_EQ(ours->ArmyType, armyType::fortress);

  const Army theirs = field(enemyHome, {2200, 1500});
  playDays(theirs, 10);
  EXPECT_EQ(theirs.CityPosition().influence(), chu);
}

TEST_F(March, TheTurnWalksAnArmyDayByDayIntoItsCity) {
  prepareGame(story, true);
  const Army army = raise(home, R"({"TargetCity": "C2"})");
  setMovePath(army, findPath2City(home, border));
  setArmyOutside(army);
  playUnattended(story);
  EXPECT_EQ(army.CityPosition(), border);
  EXPECT_EQ(std::ranges::count(story.news.events, MapEvent::marched, &MapEvent::kind), 4);
}

// They go back to their city each round, half its garrison within, and may not be taken again for ten days.
TEST_F(March, OutpostsDoNotHoldASiegeUpForEver) {
  story.reference.army_style.edit(standardArmyStyle)->Speed = 40;  // ten days from the outposts to the city
  for (const char* id : {"WATCH", "WALL"})
    realm.facility(id, enemyBorder, "L77"_id, R"({"PositionX": 1600, "PositionY": 640, "ArmyCount": 500})");
  prepareGame(story, true);
  const Army besieger = field(home, {1500, 640}, R"({"ArmyCount": "40000,0,0,0,0"})");
  setOrder(besieger, {ArmyOrder::attack, enemyBorder->ID});
  for (int round = 0; round < 5; ++round) playUnattended(story);
  EXPECT_EQ(enemyBorder.influence(), han);
}

TEST_F(March, AWayThatLeavesTheMapIsForgottenWhenAGameIsOpened) {
  const Army sound = raise(home, R"({"MovePath": [{"x": 1, "y": 0}]})");
  const Army lost = raise(home, R"({"MovePath": [{"x": 1, "y": 0}, {"x": 10000000, "y": 10000000}]})");
  prepareGame(story, false);
  EXPECT_EQ(sound->MovePath.size(), 1u);
  EXPECT_TRUE(lost->MovePath.empty());
}
