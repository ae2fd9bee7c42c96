// Fights as the map shows them, and what the player is told of them afterwards.
#include "base/lists.hpp"
#include "realm/game/turn/turn.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/common/questions.hpp"
#include "screens/map/battle/choreography.hpp"
#include "screens/map/map.hpp"
#include "screens/map/map_fixture.hpp"
#include "screens/map/markers/marcher.hpp"
#include "store/file.hpp"
#include "store/turn_state.hpp"

namespace {

MapEvent blow(const std::string& who, Impact impact, bool isAnswer = false) {
  const bool byCity = who[0] == 'C';
  return {
      .kind = byCity ? MapEvent::shot : MapEvent::struck, .who = Id(who), .isAnswer = isAnswer, .impacts = {impact}};
}

TEST(Choreography, ACrowdStrikesWithinTwoSecondsAndTheCityFallsAfterItsLastShot) {
  std::vector<MapEvent> day;
  for (int i = 0; i < 20; ++i) {
    const std::string army = "A" + std::to_string(i);
    const double men = 2000 - 100 * i;
    const Impact::Outcome outcome = i < 19 ? Impact::hit : Impact::taken;
    day.push_back(blow(army, {"C1"_id, true, {}, outcome, 100, men, men - 100}));
    day.back().tactic = i == 0 ? "S1"_id : Id();  // so the first blow lands after the second
    if (i < 19) day.push_back(blow("C1", {Id(army), false, {}, Impact::hit, 10, 500, 490}, true));
  }
  std::vector<const MapEvent*> blows;
  for (const MapEvent& event : day) blows.push_back(&event);
  Choreography plan = choreograph(blows);

  for (size_t i = 0; i + 1 < plan.cues.size(); ++i) {
    EXPECT_LT(plan.cues[i].lands, plan.cues.back().lands);
    EXPECT_TRUE(!day[i].isAnswer || plan.cues[i].start > plan.cues[i - 1].lands);
  }
  EXPECT_LT(plan.cues.back().lands, 2000);
  EXPECT_EQ(plan.cues[2].menLeft, std::vector<double>{1900});
  EXPECT_LT(plan.cues[0].menLeft.at(0), 1900);
  EXPECT_EQ(plan.cues.back().menLeft, std::vector<double>{0});

  const MapEvent revenge = blow("B1", {"C1"_id, true});
  blows.push_back(&revenge);
  plan = choreograph(blows);
  EXPECT_GT(plan.cues.back().start, plan.cues.end()[-2].lands) << "its old friends strike after it has fallen";
}

class MapBattle : public MapTest {
 protected:
  MapBattle() { realm.city("C3", chu, R"({"PositionX": 5800, "PositionY": 600})"); }

  Army besieger(std::string_view id, City home, City target, double men = 5000) {
    const Army army = fieldArmy(id, home, {target.point().x - 128, target.point().y});
    army.Leader().Position({});
    army.edit().ArmyCount[0] = men;
    setOrder(army, {ArmyOrder::attack, target->ID});
    return army;
  }
  static MapScene& scene() { return myMainGame()->scene(); }
  // Frame by frame; gives the time that the turn has taken.
  double watchTurn(const std::function<void()>& look = [] {}) {
    stage::Stage& stage = play->host.stage();
    const double start = stage.clock.now();
    global().myMember.AutoSave = 0;
    for (myMainGame()->doRunningAction(); global().myActionStatus; look()) stage.advance(16);
    return stage.clock.now() - start;
  }
};

TEST_F(MapBattle, TheOutcomeIsTheSameWhateverIsSeenAndWhatIsNotSeenTakesNoTime) {
  open();
  std::vector<double> times;
  int raised = 0;
  for (const auto& [view, speed] : {std::pair{foreign.point(), 2}, {foreign.point(), 3}, {MapPoint{600, 5800}, 2}}) {
    foreign.ArmyCount(300000);
    han.edit().Food = chu.edit().Food = 1e7;
    for (City home : {capital, capital, foreign}) besieger(fmt::format("A{}", ++raised), home, foreign, 30000);
    refreshMap();
    setMapPosition3(view);
    global().myMember.GameSpeed = speed;
    ASSERT_EQ(saveData(story, getSavePath("twin.sqlite")), "");
    const auto twin = loadStory(getSavePath("twin.sqlite")).story;
    prepareGame(*twin, false);
    playTurn(*twin).finish();
    times.push_back(watchTurn());
    ASSERT_FALSE(story.news.objBattleResult.empty());
    EXPECT_EQ(describe(compare(story, *twin)), "");
    skipNews();
  }
  EXPECT_LT(times[1], times[0]);
  EXPECT_LT(times[2], 2000);
}

TEST_F(MapBattle, APlateKeepsItsNumberUntilTheBlowLandsAndTheFlagChangesBeforeTheDayIsOver) {
  foreign.ArmyCount(1);
  foreign.influence().edit().FlagName = "楚";
  han.edit().FlagName = "汉";
  besieger("A1", capital, foreign);
  open();
  setMapPosition3(foreign.point());
  std::vector<std::string> seen;
  watchTurn([&] {
    const art::map::Plate plate = scene().cities().shownPlateOf(foreign->ID);
    if (story.turn.nActionDays == 1 && foreign.influence() == han) addOnce(seen, plate.owner.seal + " " + plate.figure);
  });
  EXPECT_EQ(seen, (std::vector<std::string>{"楚 1", "楚 0", "汉 0"}));
  EXPECT_FALSE(play->host.heard.effects.empty());
}

TEST_F(MapBattle, ArmiesOnOneSpotAreShownApartAndEachCanBeTapped) {
  std::vector<Army> armies;
  for (int i = 0; i < 12; ++i) armies.push_back(besieger(fmt::format("A{}", i), capital, foreign));
  open();
  for (Army army : armies) {
    const stage::Box area = scene().armies().areaOf(army->ID);
    EXPECT_EQ(scene().armies().armiesAt({area.x + area.w * .4, area.middleY()}).size(), 1u) << army->Name;
  }
}

TEST_F(MapBattle, LostCitiesAndABadgeEachLetTheNextWindowCome) {
  const City outlying =
      realm.city("C4", han, R"({"Name": "沔阳", "ArmyCount": 0, "PositionX": 900, "PositionY": 900})");
  realm.officer("良", outlying);
  besieger("A1", foreign, outlying);
  const Army veterans = fieldArmy("A2", capital, {2000, 5000});
  open();
  watchTurn();
  addReply(story, news::Badge{veterans->ID, "H12"_id});
  EXPECT_TRUE(
      plays("key Return\nuntil 【沔阳】被【Z2】攻陷\nuntil 张良\ntapat 512 200\n"
            "until 获得【万人敌】勋章\nuntil A2军\ntapat 5 5\ngone 勋章"));
}

}  // namespace
