// What was played is found again, however the game has ended.
#include <csignal>

#include "realm/world/city/place.hpp"
#include "realm/world/faction/faction.hpp"
#include "screens/application.hpp"
#include "screens/games/begin.hpp"
#include "screens/games/shelves.hpp"
#include "stage/screen.hpp"

namespace {

class Leaving : public ApplicationTest {
 protected:
  static void order() { story().player().edit().Money = 7; }

  // The first one of the list, which the player is offered.
  static std::string difference(const StoryInfo& played) {
    const std::vector<SavedGame> saves = listSavedGames();
    return saves.empty() ? "nothing was saved" : describe(compare(*readGame(saves[0].path).story, played));
  }
};

TEST_F(Leaving, ByTheCrossOrTheMenuKeepsWhatWasOrdered) {
  for (const std::string way : {"close\n", "tap 功能\ntap 退出\n"}) {
    start();
    ASSERT_TRUE(plays("start\nrounds 1"));
    order();
    ASSERT_TRUE(plays(way + "until 下次从这里继续\ntap 确定"));
    EXPECT_TRUE(play->host.ended);
    EXPECT_EQ(difference(story()), "") << way;
  }
}

TEST_F(Leaving, KeepsAMarkOnTheMap) {
  start();
  ASSERT_TRUE(plays("start"));
  setGetPosition(getSeatOrAnyCity(story().player()), true);
  EXPECT_TRUE(plays("close\nuntil 下次从这里继续\ntap 确定"));
  EXPECT_EQ(difference(story()), "");
}

TEST_F(Leaving, AtTheSystemsWordKeepsWhatWasOrdered) {
  for (const char* driver : {"SDL_VIDEODRIVER", "SDL_AUDIODRIVER"}) setenv(driver, "dummy", true);
  for (const int word : {SIGTERM, SIGINT, SIGHUP}) {
    stage::Screen screen("");
    const Game application(screen, launch);
    startGame(readGame("data/Qv03.sqlite"), "Z36"_id);
    while (!myMainGame() || !myMainGame()->isPlanning()) screen.stage().advance(100);
    order();
    std::raise(word);
    runToItsEnd(screen);
    EXPECT_EQ(difference(story()), "") << word;
  }
}

TEST_F(Leaving, InTheMidstOfATurnLeadsBackToTheOrdersBeforeIt) {
  start();
  ASSERT_TRUE(plays("start"));
  order();
  const std::string ordered = checksum(story());
  for (const double passed : {50, 5000}) {  // it is still being saved; its days are running
    global().myMainGame.doRunningAction();
    global().myStage.advance(passed);
    EXPECT_TRUE(plays("close\nuntil 行动执行之前继续"));
    const std::string asked = checksum(story());
    EXPECT_TRUE(plays("wait 9000"));
    EXPECT_EQ(checksum(story()), asked) << "days pass unseen under the question";
    EXPECT_TRUE(plays("tap 确定"));
    start();
    const std::vector<SavedGame> saves = listSavedGames();
    ASSERT_EQ(saves.size(), 1u);
    continueGame(readGame(saves[0].path));
    EXPECT_EQ(checksum(*readGame(saves[0].path).story), ordered);
    ASSERT_TRUE(plays("gone 加载地图"));
  }
}

TEST_F(Leaving, SaysWhatWillBeLostAndSavesNothingUnasked) {
  start();
  ASSERT_TRUE(plays("start\nkey F3\nright\nclose\nuntil 是否退出游戏"));
  EXPECT_FALSE(reads("下次")) << "he has only looked around";
  ASSERT_TRUE(plays("tap 取消"));
  order();
  global().myMember.AutoSave = 0;
  EXPECT_TRUE(plays("close\nuntil 上次存档之后的进度将会丢失\ntap 留下\nclose\ntap 离开"));
  EXPECT_TRUE(play->host.ended);
  EXPECT_TRUE(listSavedGames().empty());
}

TEST_F(Leaving, GoesOnWhereTheGameCannotBeSavedUntilThePlayerAgrees) {
  create_directories(autoSaveFile(0) / "in the way");
  start();
  ASSERT_TRUE(plays("start"));
  order();
  ASSERT_TRUE(plays("close\nuntil 下次从这里继续\ntap 确定\nuntil 进度未能保存\ntap 留下"));
  global().myMainGame.doRunningAction();
  EXPECT_TRUE(plays("close\nuntil 行动执行之前继续\ntap 确定\nuntil 进度未能保存\nkey N"));
  EXPECT_FALSE(play->host.ended) << "no means no, whichever button is the gentle one";
  EXPECT_TRUE(plays("close\ntap 确定\ntap 离开"));
  EXPECT_TRUE(play->host.ended);
}

}  // namespace
