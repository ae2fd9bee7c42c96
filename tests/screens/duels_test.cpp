#include "screens/duels/duels.hpp"

#include "base/text.hpp"
#include "realm/affairs/duels/bout.hpp"
#include "realm/world/common/questions.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/officer/skills.hpp"
#include "screens/map/map_fixture.hpp"

namespace {

class DuelWindows : public MapTest {
 protected:
  const Army ours = fieldArmy("A1", capital, {1000, 1000}), theirs = fieldArmy("A2", foreign, {1010, 1000});
  int endings = 0;
  const std::function<void()> done = [this] { ++endings; };

  static inline const std::string intoTheBout =
      "until 点选出战\nkey 1\nkey Return\nuntil 迎战\nkey Return\nuntil 空格跳过\nkey Space\nuntil 请出招\n";

  void closeAll() {
    for (stage::Node* layer : {&global().winContainer, &global().infoContainer}) {
      layer->removeAll();
      ASSERT_TRUE(plays("wait 100"));
    }
  }
};

TEST_F(DuelWindows, ADuelByKeysEndsAsItDoesWithoutAScreen) {
  open();
  ours.Leader().edit().basePower = 150;
  const Random before = story.random;
  DuelSeries unseen = gatherDuellists(ours, theirs, true).value();
  DuelBout bout{unseen.ours[0], unseen.theirs[0]};
  while (!bout.isOver()) playDuelRound(bout, {DuelAction::attack});
  story.random = before;

  setBattleSolo(ours, theirs, true, done);
  ASSERT_TRUE(plays(intoTheBout));
  // A key pressed while they strike is no move.
  for (int round = 1; round < bout.round; ++round) ASSERT_TRUE(plays("until 请出招\nkey 1\nkey 2\n"));
  ASSERT_TRUE(plays("size 800x600\nuntil 我将得胜\nkey Return\ntap 战无不利"));
  EXPECT_EQ(ours.Leader()->extra.solo_blood, unseen.ours[0].blood);
  EXPECT_EQ(ours.Leader()->extra.solo_win, 1);
  EXPECT_EQ(endings, 1);
  EXPECT_TRUE(global().objContainer.visible);
}

TEST_F(DuelWindows, WhateverAnEffectTakesToStrikeItLandsWithTheBlow) {
  open();
  setBattleSolo(ours, theirs, true, done);
  ASSERT_TRUE(plays(intoTheBout));
  stage::SilentAudio& heard = play->host.heard;
  std::vector<double> strikes;
  for (const double blow : {50, 400}) {
    heard.blow = blow;
    heard.effects.clear();
    ASSERT_TRUE(plays("until 请出招\nkey 1"));
    const double chosen = global().myStage.clock.now();
    const auto isHeard = [&] {
      return std::ranges::any_of(heard.effects, [](const std::string& name) { return name.starts_with("attack"); });
    };
    while (!isHeard() && global().myStage.clock.now() < chosen + 2000) global().myStage.advance(5);
    strikes.push_back(global().myStage.clock.now() - chosen + blow);
  }
  EXPECT_NEAR(strikes[0], strikes[1], 10);
}

TEST_F(DuelWindows, ClosedAtAnyMomentItCostsMoraleAndGoesOnOnce) {
  open();
  addSkill(ours.Leader(), heroSkill::charge);
  for (const std::string& script :
       {std::string("until 点选出战\nkey Return\ntap 请选择我方出战武将"),
        std::string("until 点选出战\nkey 1\nkey Return\nuntil 迎战"), intoTheBout + "key 5\ntap 冲锋\nwait 300"}) {
    SCOPED_TRACE(script);
    endings = 0;
    ours.edit().Morale = 50;
    setBattleSolo(ours, theirs, true, done);
    ASSERT_TRUE(plays(script));
    closeAll();
    EXPECT_EQ(endings, 1);
    EXPECT_LT(ours->Morale, 50);
    EXPECT_TRUE(global().winContainer.children().empty());
  }
}

TEST_F(DuelWindows, OneAgainstOneTellsARetreatFromADefeat) {
  open();
  std::vector<DuelOutcome> outcomes;
  for (const std::string& script :
       {std::string("tap 撤退\ntap 确定"), intoTheBout + "key 6\ntap 退出\nuntil 敌将得胜\nkey Return"}) {
    setBattleSolo2(king, rival, 100, 100, 99, [&](DuelOutcome outcome) { outcomes.push_back(outcome); });
    ASSERT_TRUE(plays(script + "\nwait 200"));
  }
  EXPECT_THAT(outcomes, testing::ElementsAre(DuelOutcome::none, DuelOutcome::lost));
  EXPECT_EQ(king->extra.solo_lost, 1);
  EXPECT_EQ(king->extra.solo_blood, -1);
}

TEST_F(DuelWindows, TheNewsWaitForAChallengeAndForTheFightAtAHarmSite) {
  open();
  addInformation(story, news::DuelChallenge{theirs->ID, ours->ID});
  addInformation(story, news::HarmSite{king->ID, story.reference.eliminate_harm.begin()->ID, ours->ID});
  addAlert(story, "下一件");
  const std::size_t officers = story.heroes.where([](Hero) { return true; }).size();
  // Who is challenged and has one man to send is not asked whom.
  ASSERT_TRUE(
      plays("until 发起单挑\nkey Return\nuntil 敌将搦战\nkey 1\nkey Return\nuntil 请出招\nkey 6\ntap 退出\n"
            "until 敌将得胜\nkey Return\ntap 虽败犹荣"));
  EXPECT_EQ(theirs.Leader()->extra.solo_win, 1);
  ASSERT_TRUE(plays("until 是否还击\ntap 确定\nuntil 点选出战\nkey 1\nkey Return\ntap 避战\nwait 200"));
  EXPECT_EQ(story.heroes.where([](Hero) { return true; }).size(), officers);
  for (int i = 0; i < 3 && !reads("下一件"); ++i) ASSERT_TRUE(plays("right\nwait 200"));
  EXPECT_TRUE(reads("下一件"));
}

TEST_F(DuelWindows, TheTournamentIsSettledOnceHoweverItEnds) {
  open();
  openInfluenceCombatTrial(han, done);
  ASSERT_TRUE(plays("tap 参与人员数量不足"));
  EXPECT_EQ(han->extra.combat_trial, 0);

  for (int i = 0; i < 16; ++i) realm.officer(fmt::format("H1{}", i), capital);
  for (const int bouts : {2, 7}) {
    han.edit().extra.combat_trial = endings = 0;
    openInfluenceCombatTrial(han, done);
    ASSERT_TRUE(plays("tap 赔率\ntap set_fst_rate1\nkey 1\nkey Return\ntap 赔率最低为1 : 2\nright\nright"));
    for (int bout = 0; bout < bouts; ++bout) ASSERT_TRUE(plays("tap 比试\nuntil 经过角逐\nkey Return\nwait 100"));
    if (bouts == 7) {
      ASSERT_TRUE(plays("tap 冠军是\ntap 散会\nwait 100"));
    } else {
      closeAll();
    }
    EXPECT_EQ(han->extra.combat_trial, 1);
    EXPECT_EQ(endings, 1);
    EXPECT_FALSE(reads("冠军是"));
  }
}

}  // namespace
