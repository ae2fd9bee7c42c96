/*
 * Checks how alerts, questions, announcements and the loading overlay share the screen, and which
 * of them gets a key, a tap or the right button. Callbacks write words into one log, so its text
 * proves both the order of the calls and that none came twice. Some tests put a small realm behind
 * the messages as the running game, others break the layout files first or start the application
 * anew for each platform.
 */
#include "toolkit/global/messages.hpp"

#include <fmt/format.h>

#include "screens/application.hpp"
#include "screens/start/splashes.hpp"
#include "stage/window.hpp"
#include "support/small_realm.hpp"
#include "toolkit/dialogs/text_entry.hpp"
#include "toolkit/global/announcement.hpp"
#include "toolkit/officers/speech.hpp"

namespace {

// The application starts in the constructor, with no game running; a test that needs one calls
// beginGame() itself.
class Messages : public ApplicationTest {
 protected:
  SmallRealm realm;
  std::string log;
  Messages() { start(); }
  // The word is copied into the callback, so it outlives the call. The return type is deduced,
  // which is why this has to stand before beginGame(), where it is used.
  auto note(const std::string& word) {
    return [this, word] { log += word + " "; };
  }
  void beginGame() {
    // The deleter does nothing because the story belongs to the realm above; letting go of the
    // running game must not destroy it.
    global().runningGame = {&realm.story, [](auto*) {}};
    // Stands in for the main screen. Its two actions only leave a word in the log, so a test can
    // see which of them a key has set off.
    global().myMainGame = {.clearArmyPath = note("path"),
                           .mayEndTurn = [] { return true; },
                           .doRunningAction = note("turn"),
                           .player = [this] { return realm.story.player(); }};
  }
};

TEST_F(Messages, ComeOneAtATimeAndWhatACallbackAddsWaitsBehindTheOthers) {
  // 丁 is asked for while 乙 and 丙 already wait, so it comes after them, and 戊, added by the yes to
  // 乙, comes after 丁.
  alert("甲", [this] { alert("丁", note("d")); });
  confirm(
      "乙", [] { alert("戊"); }, note("no"));
  confirm("丙", note("yes"));
  // Three messages have been asked for, but only the one on show has a node.
  EXPECT_EQ(global().infoContainer.children().size(), 1u);
  EXPECT_TRUE(plays(
      "tap 甲\nright\ntapat 1 1\nuntil 乙\nkey Return\nuntil 丙\ntap 取消\nuntil 丁\nright\nuntil 戊\nkey Return"));
  // 丙 was declined and has no callback for that, and the yes to 乙 only opened 戊, so d is the sole
  // word.
  EXPECT_EQ(log, "d ");
  EXPECT_TRUE(global().infoContainer.children().empty());
}

TEST_F(Messages, AnAnnouncementCostsATapOnlyWhereSomethingWaitsForIt) {
  auto& page = global().winContainer.make<stage::Node>();
  // Larger than the screen, so a tap that gets past the announcement is bound to hit the page and
  // be logged.
  page.make<stage::Shape>(stage::Shape::box, 9000, 9000);
  page.on(stage::On::click, [turned = note("page")](stage::Event&) { turned(); });
  // True if something among the messages takes the key, false if it would go on to what lies
  // beneath.
  const auto keepsKeys = [] { return stage::Window::press(global().infoContainer, "M"); };
  announce("甲");
  EXPECT_TRUE(plays("until 甲"));
  EXPECT_FALSE(keepsKeys());
  // Nobody waits for 甲, so the same tap clears the line and also reaches the page.
  EXPECT_TRUE(plays("tapat 1 1\ngone 甲"));
  announce("乙", note("awaited"));
  EXPECT_TRUE(plays("until 乙"));
  EXPECT_TRUE(keepsKeys());
  EXPECT_TRUE(plays("tapat 1 1\ngone 乙"));
  EXPECT_EQ(log, "page awaited ");
}

TEST_F(Messages, ALongAnnouncementBreaksOnlyWhereAClauseEnds) {
  announce("主公，南阳郡的工匠已把新渠修到城下，两岸的田都有了水，今年秋收可望多得三成，请早定粮价。");
  EXPECT_TRUE(plays("until 主公"));
  // The break falls right behind a comma and not in the middle of a clause.
  EXPECT_TRUE(reads("两岸的田都有了水，\n今年"));
}

TEST_F(Messages, AreSpokenByTheirOfficerElseTheCounsellorElseTheSteward) {
  const Influence han = realm.player("Z1");
  const City capital = realm.city("C1", han);
  const Hero general = realm.officer("H1", capital, R"({"FamilyName": "韩", "Name": "信"})");
  han.edit().CounsellorID = realm.officer("H2", capital, R"({"FamilyName": "张", "Name": "良"})")->ID;
  // No game is running yet, so there is no counsellor to be found and the steward speaks. The same
  // call after beginGame() finds 张良.
  alert("");
  beginGame();
  alert("");
  // The named officer goes before the counsellor, and the content appears as it is written, tag
  // included.
  addInformationWin({.content = "<font>", .hero = general});
  EXPECT_TRUE(plays("tap 事务官\ntap 张良\nuntil <font>\ntap 韩信"));
}

TEST_F(Messages, AnOfficersAnswerIsHeardAtOnceAndLeavesTheGamesChanceAlone) {
  const Hero general = realm.officer("H1", realm.city("C1", realm.player("Z1")));
  // Both voices are the same, so the test doesn't depend on the officer's age.
  realm.story.reference.hero_dialog.add(
      {.ID = "X1"_id, .Type = "X", .Content = "诺", .AdultVoice = "hail", .ChildVoice = "hail"});
  // A copy of the state, compared at the end: a line drawn with the game's own generator would
  // change how the game goes on.
  const Random before = realm.story.random;
  beginGame();
  getHeroFeedback(Hero(), "X"_id, "遵命", note("first"), "！");
  getHeroFeedback(general, "X"_id, "遵命", note("second"), "。");
  // Heard before any tap, although the answer in writing still waits behind the first one.
  EXPECT_EQ(play->host.heard.voice, "hail");
  EXPECT_TRUE(plays("tap 遵命！\ntap 诺。"));
  EXPECT_EQ(log, "first second ");
  EXPECT_EQ(realm.story.random.state, before.state);
}

TEST_F(Messages, OutliveTheirGameButDoNotCallBackIntoIt) {
  beginGame();
  alert("甲", note("late"));
  setLoadingText("保存");
  // Ends the game while 甲 is on show. The message stays and can be tapped, but its callback would
  // act on a game that is gone, so it must not run.
  gotoBeginning();
  EXPECT_FALSE(isLoading() || global().runningGame || global().myMainGame);
  EXPECT_TRUE(plays("tap 甲"));
  EXPECT_EQ(log, "");
}

TEST_F(Messages, CanBeAnsweredWithoutTheirLayouts) {
  // Cut off in its first line, which is the place that the log names. The messages must still
  // appear and take Return.
  replaceFile(dataAssetFolder() / "layouts/dialogs/speaker.xml", "<layout");
  confirm("甲", note("yes"));
  alert("乙", note("read"));
  for (const char* words : {"甲", "乙"}) {
    EXPECT_TRUE(reads(words));
    global().myStage.key("Return");
  }
  EXPECT_EQ(log, "yes read ");
  EXPECT_THAT(logged(), testing::HasSubstr("layouts/dialogs/speaker.xml:1: "));
}

TEST_F(Messages, AQuestionCanBeAnsweredWhenItsLayoutLacksTheButtons) {
  // This one can be read but has none of the pieces a question looks for, so the log complains of
  // a missing piece and not of a line.
  replaceFile(dataAssetFolder() / "layouts/dialogs/confirm.xml", R"(<layout w="2048" h="720"/>)");
  confirm("甲", note("yes"), note("no"));
  EXPECT_TRUE(reads("甲"));
  global().myStage.back();
  global().myStage.key("N");
  // One answer after two presses: the question must not be declined twice.
  EXPECT_EQ(log, "no ");
  EXPECT_THAT(logged(), testing::HasSubstr("layouts/dialogs/confirm.xml: no piece"));
}

TEST_F(Messages, KeepTheKeysFromAFieldThatOpensBeneathThem) {
  ASSERT_TRUE(plays("skip"));
  alert("甲", note("read"));
  askForText({}, [this](const std::string& text) { log += text; });
  // 乙 is typed while the alert has the keys and is lost, Space then answers the alert, and only 丙
  // gets into the field.
  EXPECT_TRUE(plays("type 乙\nkey Space\ntype 丙\nkey Return"));
  EXPECT_EQ(log, "read 丙");
}

TEST_F(Messages, TheOneOverlayBlocksAllButAlerts) {
  ASSERT_TRUE(plays("skip"));
  setLoadingText("正在保存...10%");
  // Changes the words of the overlay that is already there, hence the single child below.
  setLoadingText("正在保存...40%");
  EXPECT_EQ(global().ctrlContainer.children().size(), 1u);
  EXPECT_FALSE(plays("tap setting"));
  EXPECT_TRUE(plays("until 40%\nkey O\nright\ngone 电脑势力\ngone 离开我"));
  alert("甲", note("read"));
  EXPECT_TRUE(plays("tap 甲\nuntil 40%"));
  EXPECT_EQ(log, "read ");
  closeLoading();
  // Closing again when nothing is left must do no harm, and one close has to be enough after two
  // calls of setLoadingText.
  closeLoading();
  EXPECT_TRUE(plays("tap setting"));
}

using BackKey = Messages;

TEST_F(BackKey, ClosesWindowsFromTheTopButNoneThatWaitsForADecision) {
  // The button answers to Escape, so a window that refuses the back key can still be closed on
  // purpose.
  static constexpr char crossOnly[] = "<layout w='9' h='9'><button name='close' key='Escape' w='9' h='9'/></layout>";
  struct PlainWin : stage::Window {
    explicit PlainWin(bool closes) : Window({.closesAtBack = closes, .builtIn = crossOnly}) {}
    void fill() override {}
  };
  beginGame();
  stage::open<PlainWin>(global().winContainer, true)->closed = note("lower");
  stage::open<PlainWin>(global().winContainer, false)->closed = note("decision");
  stage::open<PlainWin>(global().winContainer, true)->closed = note("upper");
  // The first press closes the upper window. The second stops at the decision and must not go past
  // it to the lower one.
  ASSERT_TRUE(plays("right\nright"));
  EXPECT_EQ(log, "upper ");
  ASSERT_TRUE(plays("key Escape"));
  EXPECT_EQ(log, "upper decision ") << "by its cross";
  // While an army's move is being set, the right button clears its path and leaves the window
  // alone; once the flag is off, the same button closes it.
  global().myArmyMoveStatus = true;
  ASSERT_TRUE(plays("right"));
  global().myArmyMoveStatus = false;
  ASSERT_TRUE(plays("right"));
  EXPECT_EQ(log, "upper decision path lower ");
}

TEST_F(BackKey, ReachesWhatAPassingLineCovers) {
  ASSERT_TRUE(plays("skip\ntap setting\nuntil 电脑势力"));
  announce("甲");
  // One press is enough for both: a line that nobody waits for doesn't use it up.
  ASSERT_TRUE(plays("until 甲\nright\ngone 甲\ngone 电脑势力"));
  announce("乙");
  EXPECT_TRUE(plays("until 乙\nright\ngone 乙\ngone 离开我"));
}

TEST_F(BackKey, SaysANoThatDoesNothingUnlessItIsTheRightButton) {
  confirm("甲", note("yes"));
  confirm("乙", note("yes"), note("no"));
  // Escape declines 甲, whose No has no callback, but not 乙, whose No does something and needs N.
  // The right button declines neither.
  EXPECT_TRUE(plays("until 甲\nright\nright\nuntil 甲\nkey Escape\nuntil 乙\nkey Escape\nuntil 乙\nkey N\ngone 乙"));
  EXPECT_EQ(log, "no ");
}

TEST_F(BackKey, WithNothingToCloseOffersWhatFitsThePlatformAndTheMoment) {
  enum Offer { nothing, endTurn, quit };
  struct Case {
    const char* system;
    bool inGame, running;
    Offer offer;
  };
  for (const Case& given : {Case{"Windows", false, false, quit},
                            {"Windows", true, false, endTurn},
                            {"Windows", true, true, quit},
                            {"Android", true, false, quit},
                            {"Android", true, true, nothing},
                            {"iPhone", false, false, nothing}}) {
    SCOPED_TRACE(fmt::format("{} {} {}", given.system, given.inGame, given.running));
    // Has to be set before start(), so that the application comes up on the platform of this case.
    launch.system = given.system;
    log.clear();
    start();
    if (given.inGame) beginGame();
    global().myActionStatus = given.running;
    ASSERT_TRUE(plays("right\nkey Return"));
    EXPECT_EQ(log == "turn ", given.offer == endTurn);
    // Return accepts the end of a turn but not the question about quitting, which wants Y.
    EXPECT_FALSE(play->host.ended) << "Return comes easily after Escape";
    ASSERT_TRUE(plays("key Y"));
    EXPECT_EQ(play->host.ended, given.offer == quit);
  }
}

}  // namespace
