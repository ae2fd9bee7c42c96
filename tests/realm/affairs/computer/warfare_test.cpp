#include "lords.hpp"
#include "realm/affairs/actions/massing.hpp"
#include "realm/affairs/computer/attack.hpp"
#include "realm/affairs/computer/defence.hpp"
#include "realm/affairs/computer/expeditions.hpp"
#include "realm/affairs/computer/joined_attack.hpp"
#include "realm/affairs/computer/raids.hpp"
#include "realm/affairs/computer/reclaim.hpp"
#include "realm/affairs/computer/troop_distribution.hpp"
#include "realm/affairs/events/invasions.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/common/game_rules.hpp"
#include "realm/world/common/note_topics.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/identity.hpp"
#include "store/actions.hpp"
#include "store/json_rows.hpp"

namespace {

using testing::AllOf;
using testing::Each;
using testing::ElementsAre;
using testing::Ge;
using testing::IsEmpty;
using testing::Le;
using testing::Ne;
using testing::SizeIs;

std::vector<double> mainTroops(const std::vector<Army>& armies) {
  std::vector<double> men;
  for (Army army : armies) men.push_back(army->ArmyCount[armySlot::main]);
  return men;
}

class Warfare : public Lords {
 protected:
  bool attacks(City city) {
    return eventually([&] { return sendArmyToAttackCity(city); });
  }
  void playedFor(int rounds) { story.config->rules.game_rounds = story.round() - rounds; }
};

TEST_F(Warfare, AnAttackPutsIdleOfficialsInCommandAndTakesItsMenFromTheGarrison) {
  front.ArmyCount(60000);
  const Hero governor = realm.officer("H1", front, R"({"Control": 99})");
  front.LeaderID(governor->ID);
  const Hero general = realm.officer("H2", front, R"({"Control": 90})");
  const Hero adviser = realm.officer("H3", front, R"({"Intelligence": 95})");
  realm.officer("H4", front, R"({"Control": 85, "Power": 99})");
  const Hero fighter = realm.officer("H5", front, R"({"Power": 80})");
  const double men = getArmyCount(chu);

  ASSERT_TRUE(attacks(front));
  const std::vector<Army> armies = armiesAgainst(home);
  ASSERT_THAT(armies, SizeIs(1));
  EXPECT_THAT(armies[0].officers(), ElementsAre(general, fighter, adviser));
  EXPECT_FALSE(armies[0]->MovePath.empty());
  EXPECT_GE(getArmyCount(armies[0]), 24000);
  EXPECT_EQ(getArmyCount(chu), men);
}

TEST_F(Warfare, WhatKeepsACityFromAttacking) {
  const Influence lord = realm.faction("Z9");
  const struct {
    const char* why;
    std::function<void()> arrange, undo;
  } cases[] = {
      {"too few to spare", [&] { front.ArmyCount(15000); }, [] {}},
      {"the odds", [&] { home.ArmyCount(40001); }, [&] { home.ArmyCount(5000); }},
      {"under attack", [&] { front.edit().EventID = "E3"_id; }, [&] { front.edit().EventID = {}; }},
      {"a hermit", [&] { kingOfChu.edit().extra.ambition = heroAmbition::hermit; },
       [&] { kingOfChu.edit().extra.ambition = heroAmbition::hegemon; }},
      {"allies",
       [&] {
         for (Influence other : {han, qi}) setInfluenceLeague(chu, other->ID, 0, Tie::league, 36);
       },
       [&] { setInfluenceLeague(chu, han->ID, 0, Tie::none); }},
      {"they serve one lord",
       [&] {
         for (Influence other : {chu, han}) setInfluenceLeague(other, lord->ID, 0, Tie::vassal);
       },
       [&] { setInfluenceLeague(chu, lord->ID, 0, Tie::none); }},
  };
  const std::size_t officers = story.heroes.size();
  for (const auto& one : cases) {
    front.ArmyCount(60000);
    one.arrange();
    EXPECT_FALSE(attacks(front)) << one.why;
    one.undo();
  }
  EXPECT_EQ(story.heroes.size(), officers);
  EXPECT_TRUE(attacks(front));
}

TEST_F(Warfare, NobodysCityComesFirstThenTheChosenEnemysThenTheColdestNeighbours) {
  const City wild = realm.city("C5", {}, R"({"ArmyCount": 9000})");
  link(front, east);
  link(front, wild);
  home.ArmyCount(100);
  declareEnmity(chu, qi->ID);
  for (City expected : {wild, east, home}) {
    front.ArmyCount(60000);
    ASSERT_TRUE(attacks(front));
    EXPECT_THAT(armiesAgainst(expected), SizeIs(Ge(1))) << expected.Name();
    expected.ArmyCount(200000);
  }
}

TEST_F(Warfare, AnArmyAtFullStrengthMarchesThoughTheGarrisonCannotAddToIt) {
  front.ArmyCount(10001);
  const Army full = realm.army("A8", realm.officer("H1", front), R"({"ArmyCount": "0,0,10000,0,0"})");
  realm.army("A9", realm.officer("H2", front), R"({"ArmyCount": "0,0,9999,0,0"})");
  ASSERT_TRUE(attacks(front));
  EXPECT_THAT(armiesAgainst(home), ElementsAre(full));
  EXPECT_EQ(front->ArmyCount, 10001);
}

TEST_F(Warfare, FullArmiesLeaveACityWithoutMenToSpareOnlyAgainstASplinter) {
  rear.ArmyCount(3000);
  const Army full = realm.army("A8", realm.officer("H1", rear), R"({"ArmyCount": "0,0,24000,0,0"})");
  realm.city("C5", qi);
  const City third = realm.city("C6", qi);
  EXPECT_FALSE(attacks(rear));
  third.InfluenceID({});
  ASSERT_TRUE(attacks(rear));
  EXPECT_THAT(armiesAgainst(east), ElementsAre(full));
  EXPECT_EQ(rear->ArmyCount, 3000);
}

TEST_F(Warfare, InAQuickGameAWonRollTakesTheCityAndNobodyFalls) {
  story.switches.QuickGame = true;
  rear.ArmyCount(60000);
  const Army standing = realm.army("A8", realm.officer("H1", rear), R"({"ArmyCount": "0,0,10000,0,0"})");
  story.updateRound(1);
  EXPECT_FALSE(attacks(rear)) << "dice are cast once a month";
  story.updateRound(roundsPerMonth - 1);
  ASSERT_TRUE(attacks(rear));
  EXPECT_EQ(east.influence(), chu);
  EXPECT_EQ(standing->Position, east->ID);
  EXPECT_GE(rear->ArmyCount + getArmyCount(standing), 70000);
}

TEST_F(Warfare, CommandersOfArmiesThatNeverFormLeaveNoTrace) {
  for (int i = 0; i < 30; ++i) {
    front.ArmyCount(21000);  // enough for a commander alone, not for one with a lieutenant
    sendArmyToAttackCity(front);
  }
  const auto made = story.heroes.where(isTempHero);
  ASSERT_THAT(made, SizeIs(Ge(1)));
  for (Hero officer : made) EXPECT_TRUE(story.heroArmies.first(officer->ID));
}

TEST_F(Warfare, AStrongCityComesOutAgainstAnAttackerWhoIsNear) {
  const auto pursuersOf = [&](Army enemy) {
    return story.armies.where([&](Army army) { return army->AttackArmy == enemy->ID; });
  };
  front.ArmyCount(29999);  // 12,000 to 15,000 stay, and half as many again must be there to go
  EXPECT_FALSE(sendArmyToAttackArmy(front, invader(front, 10000)));
  front.ArmyCount(60000);
  EXPECT_FALSE(sendArmyToAttackArmy(front, invader(front, 10000, -1500)));

  rear.ArmyCount(30000);
  realm.officer("H8", rear, R"({"Control": 99})");
  const Hero champion = realm.officer("H9", rear, R"({"Control": 50, "SoloID": "S1"})");
  const Army near = invader(front, 10000, -200);
  EXPECT_TRUE(sendArmyToAttackArmy(front, near));
  const std::vector<Army> pursuers = pursuersOf(near);
  ASSERT_THAT(pursuers, SizeIs(2));
  EXPECT_EQ(pursuers[1]->FromCity, rear->ID);
  EXPECT_EQ(pursuers[1].Leader(), champion) << "a duellist leads those who are called up";
  EXPECT_THAT(story.turn.arrArmyAttackCity, ElementsAre(front->ID));
}

TEST_F(Warfare, StrongerNeighboursSendHalfTheAttackersNumber) {
  rear.ArmyCount(20000);
  sendRescueArmyToCity2AI(front, invader(front, 10000));
  sendRescueArmyToCity2AI(front, invader(front, 20000));
  EXPECT_THAT(getInfluenceArmy(chu), IsEmpty());

  sendRescueArmyToCity2AI(front, invader(front, 10002));
  ASSERT_THAT(mainTroops(getInfluenceArmy(chu)), ElementsAre(5001));
  EXPECT_EQ(getInfluenceArmy(chu)[0]->TargetCity, front->ID);
  EXPECT_EQ(rear->ArmyCount, 14999);
}

TEST_F(Warfare, AgainstAFewANeighboursOfficerBringsOneRelief) {
  rear.ArmyCount(20000);
  realm.army("A8", realm.officer("H1", rear), R"({"ArmyCount": "0,0,8001,0,0"})");
  const Army few = invader(front, 8000);
  for (int round = 0; round < 2; ++round) sendRescueArmyToCity2AI(front, few);
  EXPECT_EQ(findAction(front, actionStyle::troopTransfer)->hero, kingOfChu->ID);
  EXPECT_EQ(rear->ArmyCount, 16000);
}

TEST_F(Warfare, AnOfficerNextDoorPlotsOnceARoundIfHeIsTheCleverer) {
  const Army army = invader(front, 10000, 1000);
  const auto isPlottedAgainst = [&](Army target) {
    return eventually([&] {
      setEnemyArmyChaos(front, target);
      return !!findAction(target, actionStyle::chaos);
    });
  };
  EXPECT_FALSE(isPlottedAgainst(army));

  const Hero planner = realm.officer("H1", rear, R"({"Intelligence": 90, "MouLue": 16})");
  ASSERT_TRUE(isPlottedAgainst(army));
  EXPECT_FALSE(isPlottedAgainst(invader(front, 10000)));
  EXPECT_EQ(findAction(army, actionStyle::chaos)->Days, 3);
  EXPECT_THAT(planner->MouLue, AllOf(Ge(21), Le(25)));
}

TEST_F(Warfare, SafeCitiesSendTheirSurplusToThreatenedOnes) {
  const Hero others[] = {realm.officer("H1", rear), realm.officer("H2", rear)};
  setInfluenceFriendly(chu, qi->ID, 1);
  rear.ArmyCount(15000);
  const Army raider = invader(front, 1000, -300);
  raider.point({(front.point().x + rear.point().x) / 2, front.point().y});
  refreshInfluenceArmyDistribution(chu);
  EXPECT_THAT(getInfluenceArmy(chu), IsEmpty()) << "he would take all of them";
  story.armies.remove(raider);

  refreshInfluenceArmyDistribution(chu);
  const std::vector<Army> convoys = getInfluenceArmy(chu, {armyType::transport});
  ASSERT_THAT(mainTroops(convoys), ElementsAre(15000));
  EXPECT_THAT(convoys[0].Leader(), AllOf(Ne(kingOfChu), Ne(others[0]), Ne(others[1])))
      << "two are too few to spare one";
  EXPECT_EQ(rear->ArmyCount, 0);
  convoys[0].edit().ArmyCount[armySlot::main] = 40000;
  rear.ArmyCount(30000);
  refreshInfluenceArmyDistribution(chu);
  EXPECT_EQ(rear->ArmyCount, 30000) << "those on their way will do";
}

TEST_F(Warfare, GarrisonsBeyondAShareOfThePeopleGoHome) {
  front.ArmyCount(95000);
  setFree2ArmyCount(chu);
  EXPECT_EQ(front->ArmyCount, 75000);
  EXPECT_EQ(front->People, 120000);
  EXPECT_EQ(rear->ArmyCount, 0);
}

TEST_F(Warfare, FromTheFourthYearANeighbourJoinsThePlayersAttackOnceASeason) {
  east.ArmyCount(12000);
  rear.ArmyCount(60000);
  invader(east, 20000);
  realm.officer("H1", front);
  const auto joiners = [&] {
    refreshInfluenceFocusAttackCity(chu);
    return mainTroops(getInfluenceArmy(chu));
  };
  playedFor(109);
  EXPECT_THAT(joiners(), IsEmpty()) << "one officer cannot lead them all";
  realm.officer("H2", front);
  playedFor(108);
  EXPECT_THAT(joiners(), IsEmpty());

  playedFor(109);
  EXPECT_THAT(joiners(), ElementsAre(10000, 6000));
  EXPECT_EQ(getArmyCount2(chu), 65000 - 16000);
  realm.officer("H3", front, R"({"ArmyCount": 50000})");
  EXPECT_THAT(joiners(), SizeIs(2));
}

TEST_F(Warfare, ADistrictCapitalTakesAnEmptyCityOfItsDistrictButNoAllys) {
  story.reference.area2.add({.ID = "P900"_id, .Capital = home->ID});
  for (City city : {home, front}) city.AreaID("P900"_id);
  home.LeaderID(kingOfHan->ID);
  home.ArmyCount(18001);
  front.ArmyCount(2999);
  const Hero official = realm.officer("H1", front);
  setInfluenceLeague(han, chu->ID, 0, Tie::league, 36);
  refreshEmbodyCity2Area2(han);
  EXPECT_EQ(front.influence(), chu);

  setInfluenceLeague(han, chu->ID, 0, Tie::none);
  const Action occupation = addAction(story, actionStyle::occupation, 10, {R"({"city": "C2"})"});
  refreshEmbodyCity2Area2(han);
  EXPECT_EQ(front.influence(), chu) << "it has only just fallen";

  deleteAction(occupation);
  refreshEmbodyCity2Area2(han);
  EXPECT_EQ(front.influence(), han);
  EXPECT_TRUE(isPrisoner(official) && official.influence() == chu);
  EXPECT_EQ(next<news::Event>().value().content, "【C1】太守" + kingOfHan.FullName() + "率三千军收复【C2】");
}

TEST_F(Warfare, BanditsNeedANativeToLeadThemAndVolunteersDoNot) {
  const City wild = realm.city("C5");
  realm.officer("H1", wild, R"({"CultureID": "C2"})");
  EXPECT_FALSE(makeThief2City(home, 5000));
  ASSERT_TRUE(makeVolunteer2City(front, qi));
  EXPECT_EQ(armiesAgainst(front).at(0)->extra.volunteer_influence, qi->ID);
  EXPECT_EQ(next<news::Event>().value().content, "据点" + front.Name() + "爆发义军起义。");

  for (int i = 0; i < 12; ++i) realm.officer("B" + std::to_string(i), wild);
  ASSERT_TRUE(makeThief2City(home, 50000));
  EXPECT_THAT(mainTroops(armiesAgainst(home)), AllOf(SizeIs(3), Each(AllOf(Ge(18000), Le(33334)))));
  for (Army band : armiesAgainst(home)) EXPECT_TRUE(isTheifArmy(band) && !band.influence() && isSimple(band.Leader()));
  EXPECT_EQ(next<news::Event>().value().title, "贼寇侵袭");
}

TEST_F(Warfare, GreatAttacksShareOutTheirMen) {
  sendAllArmy2AttackCity2(front, 100000, home, {{20, 10}, {19, 10}});
  EXPECT_THAT(mainTroops(armiesAgainst(home)), ElementsAre(36000, 36000, 28000));

  const std::size_t officers = story.heroes.size();
  east.ArmyCount(1000);
  setBesiegeToCity(east, {rear});
  EXPECT_EQ(story.heroes.size(), officers);
  east.ArmyCount(200000);
  setBesiegeToCity(east, std::vector<City>(6, rear));
  EXPECT_THAT(armiesAgainst(east), SizeIs(5));
  for (Army army : armiesAgainst(east)) EXPECT_LT(distance(army.point(), east.point()), 150);
}

TEST_F(Warfare, ScriptedInvasionsStrikeTheWeakestWhoIsNoFriend) {
  story.reference.attack_event.removeIf([](const AttackEventRow&) { return true; });
  ASSERT_EQ(addRow(story.reference.attack_event, R"({"ID": "AE1", "Name": "入寇", "Image": "x", "Content": {
    "from_influence": "Z2", "from_city": ["C2", "C4"], "target_city": ["C1", "C4"], "content": "来了", "repeat": 1,
    "stop_by_friendly": 50, "stop_by_engineering": "CC"}, "Cost": {"CityCost": {"ArmyCount": 2000}},
    "Army": [{"ArmyStyle": ",,B002,,B002", "ArmyCount": "0,0,7000,0,3000", "Leader": "H1", "Counsellor": "KING3"}]})"),
            "");
  const Hero named = realm.officer("H1", rear);
  east.ArmyCount(100);
  setInfluenceFriendly(chu, qi->ID, 2);
  refreshAttackEvent(story);
  ASSERT_THAT(mainTroops(armiesAgainst(home)), ElementsAre(7000));
  EXPECT_EQ(armiesAgainst(home)[0].Leader(), named);
  EXPECT_TRUE(isTempHero(armiesAgainst(home)[0].Counsellor()));
  EXPECT_EQ(front->ArmyCount, 3000);
  EXPECT_EQ(next<news::Event>().value().title, "入寇");

  story.updateRound(2);
  refreshAttackEvent(story);
  EXPECT_EQ(next<news::Event>().value().title, "敌军来犯") << "its story is told once";
  setInfluenceLeague(chu, qi->ID, -50, Tie::league, 360);  // an ally is spared however cold he is
  home.InfluenceID({});
  story.updateRound(2);
  refreshAttackEvent(story);
  EXPECT_THAT(armiesAgainst(home), SizeIs(3));
  EXPECT_EQ(next<news::Event>().value().title, "烽烟再起") << "whomever it comes for";

  story.updateRound(1);
  refreshAttackEvent(story);
  story.updateRound(1);
  setGreatWall(story, "CC"_id);
  refreshAttackEvent(story);
  EXPECT_EQ(story.armies.size(), 3u);
}

TEST_F(Warfare, AfterThreeYearsANeighbourWhoIsNoAllyMassesAgainstThePlayer) {
  playedFor(108);
  refreshAI2AttackPlayer(story);
  playedFor(109);
  setInfluenceLeague(han, chu->ID, 0, Tie::league, 36);
  refreshAI2AttackPlayer(story);
  EXPECT_EQ(story.actions.size(), 0u);

  setInfluenceLeague(han, chu->ID, 0, Tie::none);
  refreshAI2AttackPlayer(story);
  ASSERT_EQ(story.actions.size(), 1u);
  EXPECT_EQ(decode<Massing>(findAction(home, actionStyle::massing)->Content).attack_city, front->ID);
}

TEST_F(Warfare, NomadsRaidInWinterAndTheGreatWallTurnsThemAway) {
  const Influence nomads = realm.faction("Z4", R"({"CultureID": "C2"})");
  realm.ruler("KING4", realm.city("C2668", nomads));
  const City frontier = realm.city("C562", han);
  for (int year : {198, 199}) story.achievements.add({.GameRounds = year});
  story.updateRound(30);
  const auto raid = [&] {
    refreshNomadThiefArmy(story);
    return !armiesAgainst(frontier).empty();
  };
  setGreatWall(story, "CC"_id);
  EXPECT_FALSE(eventually(raid));

  story.config->rules.great_wall.clear();
  nomads.edit().InfluenceName = "匈奴";
  setInfluenceLeague(nomads, han->ID, 0, Tie::vassal);
  ASSERT_TRUE(eventually(raid));
  EXPECT_EQ(armiesAgainst(frontier)[0].influence(), nomads);
  EXPECT_TRUE(isEnemy2Influence(han, nomads->ID));
  EXPECT_EQ(next<news::Event>().value().content, "游牧民族大举入侵，袭击了C562。【匈奴】背弃前约，已与我方为敌。");
}

}  // namespace
