// The screen's side of a turn.
#include "realm/affairs/actions/trade_voyage.hpp"
#include "realm/affairs/computer/mutiny.hpp"
#include "realm/affairs/dynasty/succession.hpp"
#include "realm/affairs/map/fleets.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/common/questions.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/ways/routes.hpp"
#include "screens/map/map_fixture.hpp"
#include "screens/start/splashes.hpp"
#include "store/actions.hpp"
#include "store/file.hpp"

namespace {

// Adds what a turn needs to the map fixture: the round before it, the scripts that start it and
// wait for its end, and a way to follow a marker. The round is read when the fixture is built,
// after the realm of the base class exists.
class MapTurn : public MapTest {
 protected:
  const int firstRound = story.round();
  static inline const std::string endTurn = "right\ntap 确定\n", turnEnds = "until 行动执行完毕\n";

  static double shownX(Id marker) { return myMainGame()->scene().armies().areaOf(marker).middleX(); }
  // Frame by frame to its end; gives the longest leap that the marker has made.
  double watchTurn(Id marker) {
    double longest = 0;
    while (global().myActionStatus) {
      const double before = shownX(marker);
      play->host.stage().advance(16);
      longest = std::max(longest, std::abs(shownX(marker) - before));
    }
    return longest;
  }
};

// The keys and the tap on the capital fall into the running turn and must open nothing. The save
// then proves the order of steps: it still holds the first round while the story is one further.
// The absent second file shows that only one save was made.
TEST_F(MapTurn, SavesFirstAndRunsOnceWhateverIsPressedMeanwhile) {
  open();
  EXPECT_TRUE(
      plays("tap 执行\ntap 取消\ntap 执行\ntap 确定\nuntil 第二日\nkey Space\nkey F3\n" + tapAt(capital.point())));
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

TEST_F(MapTurn, IsOfferedByTheRightButtonButNotByAnEscapeTooMany) {
  open();
  // The first Escape closes the window and the second finds nothing to close, which must not be
  // taken for a wish to end the turn.
  EXPECT_TRUE(plays("tap 资源\nkey Escape\nkey Escape"));
  EXPECT_TRUE(global().infoContainer.children().empty());
  EXPECT_TRUE(plays("right\nuntil 是否执行"));
}

TEST_F(MapTurn, WaitsUntilAllNewsIsRead) {
  open();
  addAlert(story, "甲");
  addAlert(story, "乙");
  ASSERT_TRUE(plays("until 甲"));
  // No frame passes between the two presses, so the second one comes before the next message is
  // up. It must neither swallow that message nor raise the question about the turn.
  for (int press = 0; press < 2; ++press) global().myStage.back();  // within one frame
  EXPECT_TRUE(plays("until 乙\ngone 是否执行"));
  // Called directly, past the button and its question: the turn itself has to refuse while the
  // second message is unread.
  myMainGame()->doRunningAction();
  EXPECT_FALSE(global().myActionStatus);
}

TEST_F(MapTurn, GoesOnWhenTheAutosaveFailsOrIsOff) {
  open();
  // Turns the path of the save file into a folder that is not empty, so that writing the file
  // fails on any platform.
  create_directories(autoSaveFile(0) / "in the way");
  EXPECT_TRUE(plays(endTurn + "until 自动保存失败\nkey Return\n" + turnEnds));
  // The first turn's news must be put away first, or the call below would not start the second
  // turn.
  skipNews();
  global().myMember.AutoSave = 0;
  myMainGame()->doRunningAction();
  EXPECT_TRUE(plays("wait 100\n" + turnEnds));
  EXPECT_EQ(story.round(), firstRound + 2);
  EXPECT_FALSE(exists(autoSaveFile(1)));
}

// The path runs level to the east, so the horizontal position alone tells how far the army has
// come.
TEST_F(MapTurn, MarchesAreSeenAndEndWhereTheArmyStands) {
  const Army host = fieldArmy("A1", capital, {2816, 2880});
  setMovePath(host, findPath2(story, host.point(), {3584, 2880}));
  open();
  ASSERT_TRUE(plays(endTurn));
  const double longestLeap = watchTurn(host->ID);
  EXPECT_GT(host->ArmyX, 2900);
  EXPECT_NEAR(shownX(host->ID), host->ArmyX, 3);
  // A turn is ten days, and a quarter of a day is thus a fortieth of the way. An army that gets
  // 400 map points further may move less than 10 in any one frame.
  EXPECT_LT(longestLeap, (host->ArmyX - 2816) / 40.) << "a quarter of a day's march";
}

TEST_F(MapTurn, AFleetSailsInSightAndCanBeTapped) {
  story.reference.influence_trade_ship.add({.ID = "SX"_id, .Name = "东海", .CityID = capital->ID});
  TradeLine line{.id = "SX"_id, .influence = han->ID, .hero = king->ID, .crew = 1600};
  line.need.add(Id("海船"), 1);
  capital.edit().extra.trade_ship.push_back(line);
  TradeVoyage voyage{capital->ID, line.id, han->ID};
  // A hundred points, 20 apart, from 2900 to 4880: more than one turn covers, so the fleet is
  // still at sea when the turn is over.
  for (int point = 0; point < 100; ++point) voyage.path.push_back({2900. + 20 * point, 2900});
  // The fleet has no record of its own on the map: the id of the action that carries the voyage is
  // also the id of its marker.
  const Id fleet = addAction(story, actionStyle::tradeVoyage, 100, encode(voyage))->ID;
  open();
  ASSERT_TRUE(plays(endTurn));
  const double longestLeap = watchTurn(fleet);
  const MapPoint there = getFleets(story).at(0).point;
  EXPECT_GT(there.x, 3000);
  EXPECT_NEAR(shownX(fleet), there.x, 3);
  EXPECT_LT(longestLeap, (there.x - 2900) / 40);
  // The turn's news covers the map and is answered first; only then can the tap reach the fleet.
  EXPECT_TRUE(plays("key Return\ntap 今年不立\ntap 确定\nkey Return\n" + tapAt(there) + "until 船队资金"));
}

TEST_F(MapTurn, AnAnswerReachesTheRulesAndWhatComesOfItIsShownNext) {
  const Army ours = fieldArmy("A1", capital, {2816, 2880});
  const HarmRow& lair = *story.reference.eliminate_harm.begin();
  open();
  addInformation(story, news::Offer{news::Offer::league, chu->ID, "希望我方结盟", 36});
  addInformation(story, news::HarmSite{ours->LeaderID, lair.ID, ours->ID});
  // The acceptance is carried out by the rules, and the term of the league that results is shown
  // before the next record in the queue.
  EXPECT_TRUE(plays("until 希望我方结盟\nkey Return\nkey Y\nuntil 为期12月\nright"));
  EXPECT_TRUE(plays("until " + lair.Name + "\ntap 取消\nuntil 被逼解散"));
  // The handle is the one taken before the refusal. It turns false because the army it names no
  // longer exists.
  EXPECT_FALSE(ours);
}

// The right button does not get rid of a proposal, and looking at the details of the faction in
// between leaves it open. If its window is taken away without a button, that counts as a refusal,
// so the second answer is false and the queue still goes on.
TEST_F(MapTurn, AProposalWaitsForItsAnswerWhichIsGivenOnceHoweverItGoes) {
  std::vector<bool> answers;
  open();
  for (const char* words : {"借粮", "借兵"})
    addInformation(story, news::Proposal{chu->ID, words, [&](StoryInfo&, bool yes) { answers.push_back(yes); }});
  addInformation(story, news::Ranking{{{.hero_name = "甲", .hero_income = 9, .hero_credit2 = -3},
                                       {.hero_name = "乙", .hero_income = 1, .hero_credit2 = 4}}});
  EXPECT_TRUE(plays("until 借粮\nright\ntap 势力详情\nright\ntap 同意\nuntil 借兵"));
  global().winContainer.removeAll();
  EXPECT_TRUE(plays("until 天下人物\nuntil +4\nuntil -3\nkey Return\ngone 天下人物"));
  EXPECT_EQ(answers, std::vector({true, false}));
}

// Puts each kind of news before a plain message and then tears its windows down instead of
// answering them. The message must stay hidden while the kind is up, and must come within five
// removals. A kind that forgot to release the queue would stop here, and the trace gives its
// index.
TEST_F(MapTurn, EveryKindLetsTheQueueGoOnHoweverItsWindowGoes) {
  const Army ours = fieldArmy("A1", capital, {2816, 2880}), theirs = fieldArmy("A2", foreign, {2826, 2880});
  const Hero envoy = realm.officer("H3", capital);
  capital.edit().extra.city_title = {1};
  const Information kinds[] = {news::Alert{"甲"},
                               news::Event{"丰收", "乙", 1},
                               news::LostCities{"宛"},
                               news::Ranking{{{.hero_name = "甲"}}},
                               news::Badge{ours->ID, "H1"_id},
                               news::CityTitles{},
                               news::AnnualReview{"善"},
                               news::Roster{"名册"},
                               news::Council{capital->ID, {envoy->ID}},
                               news::ErrandResults{.lines = {{envoy->ID, "丙"}}, .found = realm.item("T1", han)->ID},
                               news::Confirm{"丁"},
                               news::Proposal{chu->ID, "借粮"},
                               news::Offer{news::Offer::vassalage, chu->ID, "附属"},
                               news::EnvoyMission{envoy->ID, han->ID, chu->ID, capital->ID},
                               news::Naming{envoy->ID},
                               news::StateName{},
                               news::Emperorship{},
                               news::AnnualTargets{},
                               news::DuelChallenge{theirs->ID, ours->ID},
                               news::HarmSite{ours->LeaderID, story.reference.eliminate_harm.begin()->ID, ours->ID},
                               news::Encounter{"E5"_id, envoy->ID}};
  open();
  for (const Information& kind : kinds) {
    SCOPED_TRACE(kind.index());
    addInformation(story, kind);
    addAlert(story, "下一件");
    ASSERT_TRUE(plays("wait 100"));
    ASSERT_FALSE(reads("下一件"));
    // Removing one window may bring up another of the same kind of news. The messages are cleared
    // before the windows, one container at a time with a wait between, so that follow-ups get the
    // frames they need to appear.
    for (int windows = 0; windows < 5 && !reads("下一件"); ++windows) {
      (global().infoContainer.children().empty() ? global().winContainer : global().infoContainer).removeAll();
      ASSERT_TRUE(plays("wait 100"));
    }
    ASSERT_TRUE(plays("tap 下一件\nwait 100"));
    global().winContainer.removeAll();
  }
}

TEST_F(MapTurn, TheQueueIsShownInOrderAndEachRecordOnce) {
  open();
  addAlert(story, "甲");
  // A challenge that names no armies has nothing to show. It must be passed over without holding
  // up what comes behind it.
  addInformation(story, news::DuelChallenge{});
  addEvent(story, "丰收", "乙", 1);
  addInformation(story, news::Confirm{"丙"});
  addAlert(story, "丁");
  EXPECT_TRUE(plays("until 甲\nright\nuntil 乙\nright\nuntil 丙"));
  // A record leaves the list when it is shown, not when it is answered: with the question still
  // open, only the last message remains.
  EXPECT_EQ(story.news.arrInformation.size(), 1u);
  EXPECT_TRUE(plays("tap 取消\nuntil 丁\nkey Return\nwait 500"));
  EXPECT_TRUE(global().infoContainer.children().empty());
}

// The button that refuses bears the name of what is done instead of the usual word, and pressing
// it brings that deed's own outcome.
TEST_F(MapTurn, ARefusalThatIsADeedIsCalledByItsName) {
  open();
  addInformation(story, news::Encounter{"E9"_id, realm.officer("H3", capital)->ID});
  EXPECT_TRUE(plays("until 放粮\ntap 征粮\nuntil 征粮的差役"));
}

TEST_F(MapTurn, TheFallOfThePlayersFactionComesFirstAndEndsTheGame) {
  han.edit().InfluenceName = "汉";
  open();
  const Hero governor = realm.officer("H3", capital, R"({"FamilyName": "唐", "Name": "益寿"})");
  ASSERT_TRUE(plays(endTurn + "until 第三日"));
  // Both calls are made in the middle of the turn, on its third day, so the end has to break into
  // a turn that is under way.
  doHeroMutiny(han, governor, capital);
  setInfluenceTerminal(han);
  EXPECT_TRUE(plays("until 公元200年一月，汉势力灭亡"));
  EXPECT_TRUE(reads("【唐益寿】据【南郑】自立。"));
  // The mutiny is told together with the fall, and no message of its own may stand in front.
  EXPECT_TRUE(global().infoContainer.children().empty());
  EXPECT_TRUE(plays("right\ntap 很不幸"));
  EXPECT_FALSE(global().runningGame);
}

TEST_F(MapTurn, TheGameMayBeLeftInTheMiddleOfIt) {
  open();
  ASSERT_TRUE(plays(endTurn + "until 第三日"));
  gotoBeginning();
  // Three seconds and a few presses, time enough for anything left over from the turn to fire. Its
  // closing words must not appear on the opening screen.
  EXPECT_TRUE(plays("wait 3000\nkey Left\nright"));
  EXPECT_FALSE(myMainGame());
  EXPECT_FALSE(reads("行动执行完毕"));
}

}  // namespace
