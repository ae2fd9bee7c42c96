// The screen's side of a turn.
#include "realm/diplomacy/succession.hpp"
#include "realm/events/reports.hpp"
#include "realm/ways/routes.hpp"
#include "screens/map/map_fixture.hpp"
#include "store/file.hpp"

namespace {

class MapTurn : public MapTest {
 protected:
  const int firstRound = story.round();
  static inline const std::string endTurn = "right\ntap 确定\n", turnEnds = "until 行动执行完毕\n";
};

TEST_F(MapTurn, SavesFirstAndRunsOnceWhateverIsPressedMeanwhile) {
  open();
  EXPECT_TRUE(plays("tap 执行\ntap 取消\ntap 执行\ntap 确定\nuntil 第二日\nkey Space\nkey F3\n" + tapAt(capital.point())));
  EXPECT_TRUE(global().infoContainer.children().empty());
  EXPECT_TRUE(global().winContainer.children().empty());
  EXPECT_TRUE(plays(turnEnds + "until 一月中旬"));
  EXPECT_EQ(story.round(), firstRound + 1);
  EXPECT_FALSE(global().myActionStatus);
  const Loaded saved = loadStory(autoSaveFile(0));
  ASSERT_TRUE(saved.story);
  EXPECT_EQ(saved.story->round(), firstRound);
  EXPECT_FALSE(exists(autoSaveFile(1)));
}

TEST_F(MapTurn, GoesOnWhenTheAutosaveFailsOrIsOff) {
  open();
  create_directories(autoSaveFile(0) / "in the way");
  EXPECT_TRUE(plays(endTurn + "until 自动保存失败\nkey Return\n" + turnEnds + "key Return"));
  story.news.arrInformation.clear();
  global().myMember.AutoSave = 0;
  myMainGame()->doRunningAction();
  EXPECT_TRUE(plays("wait 100\n" + turnEnds));
  EXPECT_EQ(story.round(), firstRound + 2);
  EXPECT_FALSE(exists(autoSaveFile(1)));
}

TEST_F(MapTurn, MarchesAreSeenAndEndWhereTheArmyStands) {
  const Army host = fieldArmy("A1", capital, {2816, 2880});
  host.edit().MovePath = findPath2(story, host.point(), {3584, 2880});
  open();
  const auto shownX = [&] { return myMainGame()->scene().armies().areaOf(host->ID).middleX(); };
  ASSERT_TRUE(plays(endTurn));
  double longestLeap = 0;
  while (global().myActionStatus) {
    const double before = shownX();
    play->host.stage().advance(16);
    longestLeap = std::max(longestLeap, std::abs(shownX() - before));
  }
  EXPECT_GT(host->ArmyX, 2900);
  EXPECT_NEAR(shownX(), host->ArmyX, 3);
  EXPECT_LT(longestLeap, (host->ArmyX - 2816) / 40.) << "a quarter of a day's march";
}

TEST_F(MapTurn, TheQueueIsShownInOrderAndEachRecordOnce) {
  open();
  addAlert(story, "甲");
  addInformation(story, {.type = Information::duelChallenge});
  addEvent(story, "丰收", "乙", 1);
  addInformation(story, {.type = Information::confirm, .content = "丙"});
  addAlert(story, "丁");
  EXPECT_TRUE(plays("until 甲\nright\nuntil 乙\nright\nuntil 丙"));
  EXPECT_EQ(story.news.arrInformation.size(), 1u);
  EXPECT_TRUE(plays("tap 取消\nuntil 丁\nkey Return\nwait 500"));
  EXPECT_TRUE(global().infoContainer.children().empty());
}

TEST_F(MapTurn, TheFallOfThePlayersFactionComesFirstAndEndsTheGame) {
  han.edit().InfluenceName = "汉";
  open();
  ASSERT_TRUE(plays(endTurn + "until 第三日"));
  setInfluenceTerminal(han);
  EXPECT_TRUE(plays("until 公元200年一月,汉势力灭亡"));
  EXPECT_TRUE(global().infoContainer.children().empty());
  EXPECT_TRUE(plays("right\ntap 很不幸"));
  EXPECT_FALSE(global().dataStoryInfo);
}

TEST_F(MapTurn, TheGameMayBeLeftInTheMiddleOfIt) {
  open();
  ASSERT_TRUE(plays(endTurn + "until 第三日"));
  gotoBeginning();
  EXPECT_TRUE(plays("wait 3000\nkey Left\nright"));
  EXPECT_FALSE(myMainGame());
  EXPECT_FALSE(reads("行动执行完毕"));
}

}  // namespace
