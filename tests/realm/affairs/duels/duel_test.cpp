#include "realm/affairs/duels/bout.hpp"
#include "realm/affairs/duels/series.hpp"
#include "realm/world/army/reach.hpp"
#include "realm/world/army/status.hpp"
#include "realm/world/officer/skills.hpp"
#include "support/officer_fixture.hpp"

namespace {

using enum DuelAction;
using testing::ElementsAre;

class Duels : public OfficerFixture {
 protected:
  // Resolute, both: 80 more in attack, 40 in defence. At full morale and without a stance nothing is left to chance.
  Duellist fighter(Hero who, double power, double wit = 100) {
    setAttributes(who, {70, power, wit, 70});
    return getProperty2Solo(who, 100).value();
  }

  using Tactic = std::function<DuelMove(Duellist&)>;
  double shareWon(const Duellist& ours, const Duellist& theirs, const Tactic& tactic) {
    double won = 0, lost = 0;
    for (int duel = 0; duel < 1000; ++duel) {
      Duellist one = ours, other = theirs;
      for (DuelBout bout{one, other}; !bout.isOver();) playDuelRound(bout, tactic(one));
      won += one.win;
      lost += other.win;
    }
    return won / (won + lost);
  }

  Army fieldArmy(std::string_view id, City home, double x) {
    return army(id, officer(fmt::format("H{}", id), home),
                fmt::format(R"({{"Position": "", "isOut": 1, "ArmyX": {}, "ArmyY": 5000}})", x));
  }
  static std::vector<Hero> heroesOf(const std::vector<Duellist>& side) {
    std::vector<Hero> heroes;
    for (const Duellist& one : side) heroes.push_back(one.hero);
    return heroes;
  }
};

TEST_F(Duels, ABlowTakesWhatItsAttackExceedsTheDefenceBy) {
  struct Case {
    DuelAction ours, theirs;
    double dealt, taken;
  };
  for (const Case& round :
       {Case{attack, attack, 260, 140}, Case{doubleHit, attack, 430, 170}, Case{attack, doubleHit, 275, 225},
        Case{defend, attack, 0, 40}, Case{gather, attack, 0, 190}, Case{attack, defend, 210, 0},
        Case{quit, attack, 0, 200}, Case{defend, gather, 0, 0}}) {
    SCOPED_TRACE(fmt::format("{} against {}", int(round.ours), int(round.theirs)));
    Duellist ours = fighter(hero, 100), theirs = fighter(rival, 50);
    DuelBout bout{ours, theirs};
    playDuelRound(bout, {round.ours}, {round.theirs});
    EXPECT_EQ(theirs.max_blood - theirs.blood, round.dealt);
    EXPECT_EQ(ours.max_blood - ours.blood, round.taken);
  }
}

TEST_F(Duels, GatheredPowerOutlastsADefenceAndIsSpentByTheNextBlow) {
  Duellist ours = fighter(hero, 100), theirs = fighter(rival, 50);
  DuelBout bout{ours, theirs};
  playDuelRound(bout, {gather}, {defend});
  EXPECT_THAT(ours.intelligence, testing::AllOf(testing::Ge(150 + 45), testing::Le(150 + 90)));
  playDuelRound(bout, {defend}, {defend});
  const double charged = playDuelRound(bout, {attack}, {defend}).ours.values.attack;
  EXPECT_THAT(charged, testing::AllOf(testing::Ge(340 + 37), testing::Le(340 + 58)));
  EXPECT_EQ(playDuelRound(bout, {attack}, {defend}).ours.values.attack, 340);
}

TEST_F(Duels, WhatCannotBePaidForIsAPlainAttack) {
  addSkill(hero, heroSkill::assault);  // a damage of 12 costs 60
  struct Case {
    DuelMove move;
    double strategy;
    DuelAction done;
    double left;
  };
  for (const Case& one :
       {Case{{doubleHit}, 40, doubleHit, 10}, Case{{doubleHit}, 29, attack, 29},
        Case{{skill, heroSkill::assault}, 60, skill, 0}, Case{{skill, heroSkill::assault}, 59, attack, 59},
        Case{{skill, heroSkill::havoc}, 500, attack, 500}}) {
    Duellist ours = fighter(hero, 100), theirs = fighter(rival, 50);
    ours.intelligence = one.strategy;
    DuelBout bout{ours, theirs};
    EXPECT_EQ(playDuelRound(bout, one.move, {quit}).ours.move.action, one.done);
    EXPECT_EQ(ours.intelligence, one.left);
  }
}

TEST_F(Duels, ATacticStrikesButAnArtOfPeaceDoesNot) {
  addSkill(hero, heroSkill::assault);
  addSkill(hero, heroSkill::trade);
  Duellist one = fighter(hero, 100);
  EXPECT_THAT(getDuelSkills(one), ElementsAre(heroSkill::assault));
  EXPECT_EQ(expectDuelValues(one, {skill, heroSkill::assault}).attack, 689);

  std::vector<Id> picked;
  for (int round = 0; round < 300; ++round) {
    one.intelligence = one.max_intelligence;
    if (const DuelMove move = chooseDuelMove(one); move.action == skill) addOnce(picked, move.skill);
  }
  EXPECT_THAT(picked, ElementsAre(heroSkill::assault));
}

TEST_F(Duels, ASelfSkillHealsBeyondTheFullBarAndStrikesNobody) {
  addSkill(hero, heroSkill::medicine);
  Duellist ours = fighter(hero, 100), theirs = fighter(rival, 50);
  DuelBout bout{ours, theirs};
  playDuelRound(bout, {skill, heroSkill::medicine}, {gather});
  EXPECT_EQ(ours.blood, ours.max_blood + 30);
  EXPECT_EQ(theirs.blood, theirs.max_blood);
  ours.intelligence = 99;
  EXPECT_FALSE(isHeroSkillEnabled(ours));
}

TEST_F(Duels, EndByFallsQuitsOrTheLastRound) {
  using enum DuelStatus;
  struct Case {
    double ourBlood, theirBlood;
    DuelAction ourAction;
    DuelStatus ours, theirs;
  };
  for (const Case& end : {Case{2000, 260, attack, standing, fallen}, Case{2000, 159, attack, standing, fallenHard},
                          Case{40, 59, attack, fallen, crushed}, Case{2000, 2000, quit, withdrawn, standing},
                          Case{200, 2000, quit, fallen, standing}}) {
    Duellist ours = fighter(hero, 100), theirs = fighter(rival, 50);
    ours.blood = end.ourBlood;
    theirs.blood = end.theirBlood;
    DuelBout bout{ours, theirs};
    playDuelRound(bout, {end.ourAction}, {attack});
    EXPECT_EQ(ours.status, end.ours);
    EXPECT_EQ(theirs.status, end.theirs);
    for (const Duellist& one : {ours, theirs})
      EXPECT_EQ(std::pair(one.win, one.lose), std::pair(+one.stands(), +!one.stands()));
  }

  Duellist ours = fighter(hero, 100), theirs = fighter(rival, 50);
  DuelBout bout{ours, theirs};
  int rounds = 0;
  for (; !bout.isOver(); ++rounds) playDuelRound(bout, {gather}, {defend});
  EXPECT_EQ(rounds, 24);
  EXPECT_TRUE(bout.isDrawn && !ours.stands() && !theirs.stands());
  EXPECT_EQ(ours.win + ours.lose + theirs.win + theirs.lose, 0);
  EXPECT_EQ(ours.intelligence, 500);
}

TEST_F(Duels, StrengthAndGoodChoicesWin) {
  const Tactic careless = [this](Duellist&) {
    return DuelMove{story.random.pick(std::array{attack, doubleHit, defend, gather})};
  };
  const Tactic pressing = [](Duellist& one) { return DuelMove{isHeroDoubleHitEnabled(one) ? doubleHit : attack}; };
  EXPECT_GT(shareWon(fighter(hero, 100, 60), fighter(rival, 35, 80), chooseDuelMove), .97);
  const Duellist ours = fighter(hero, 75, 75), theirs = fighter(rival, 75, 75);
  EXPECT_NEAR(shareWon(ours, theirs, chooseDuelMove), .5, .05);
  EXPECT_GT(shareWon(ours, theirs, pressing), shareWon(ours, theirs, careless) + .15);
}

TEST_F(Duels, AChallengeCallsTheBestSixWithinReach) {
  const Army ours = fieldArmy("A1", capital, 5000), theirs = fieldArmy("A2", abroad, 5010);
  fieldArmy("A3", abroad, 5001 + getArmyAttackRange2(ours));
  setArmyChaos(fieldArmy("A4", abroad, 5000));
  fieldArmy("A5", abroad, 5000).Leader().edit().extra.solo_blood = 0;
  const Hero tired = fieldArmy("A6", abroad, 5000).Leader();
  tired.edit().extra.solo_blood = 700;
  tired.edit().basePower = 100;
  for (int i = 0; i < 6; ++i) fieldArmy(fmt::format("B{}", i), capital, 5000).Leader().edit().basePower = 80;

  const DuelSeries series = gatherDuellists(ours, theirs, true).value();
  EXPECT_THAT(heroesOf(series.theirs), ElementsAre(theirs.Leader(), tired));
  EXPECT_THAT(heroesOf(series.ours),
              testing::AllOf(testing::SizeIs(6), testing::Not(testing::Contains(ours.Leader()))));
  EXPECT_EQ(heroesOf(gatherDuellists(ours, theirs, false).value().ours), heroesOf(series.theirs));
  setArmyChaos(theirs);
  EXPECT_FALSE(gatherDuellists(ours, theirs, true));
}

TEST_F(Duels, TheOutcomeReachesOfficersAndArmies) {
  const Army ours = fieldArmy("A1", capital, 5000), theirs = fieldArmy("A2", abroad, 5010);
  const Army onlookers = fieldArmy("A3", capital, 5000);
  ours.edit().Morale = theirs.edit().Morale = onlookers.edit().Morale = 65;
  DuelSeries series = gatherDuellists(ours, theirs, true).value();
  series.theirs[0].blood = 50;
  DuelBout bout{series.ours[0], series.theirs[0]};
  playDuelRound(bout, {attack}, {gather});
  ASSERT_TRUE(isDecided(series));

  EXPECT_EQ(settleChallenge(series), "主人，我方大胜，战无不利。");
  const Hero winner = ours.Leader(), loser = theirs.Leader();
  EXPECT_EQ(winner->extra.solo_win, 1);
  EXPECT_EQ(winner->extra.solo_blood, series.ours[0].blood);
  EXPECT_EQ(ours->Morale, 75);
  EXPECT_EQ(onlookers->Morale, 75) << "they stand as well";
  EXPECT_EQ(loser->extra.solo_lost, 1);
  EXPECT_EQ(loser->StatusID, HeroStatus::badlyHurt);
  EXPECT_TRUE(isChaos(theirs));
  EXPECT_FALSE(getProperty2Solo(loser, 100));
}

TEST_F(Duels, ShunningAFightCostsLessUnderWiseOfficers) {
  const Army ours = fieldArmy("A1", capital, 5000), theirs = fieldArmy("A2", abroad, 5010);
  DuelSeries series = gatherDuellists(ours, theirs, true).value();
  ours.Leader().edit().baseIntelligence = 159;
  addSkill(ours.Leader(), heroSkill::discipline);
  refuseDuel(series);
  EXPECT_EQ(settleChallenge(series), "我方部队士气减少7");
  EXPECT_EQ(ours->Morale, 73);
  EXPECT_EQ(theirs->Morale, 80) << "there was no fight";
  EXPECT_EQ(shunDuel({fighter(hero, 70)}), "");
}

}  // namespace
