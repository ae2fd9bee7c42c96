#include "processes.hpp"
#include "realm/affairs/actions/travel.hpp"
#include "realm/affairs/life/routine.hpp"
#include "realm/affairs/soldiering/arrival.hpp"
#include "realm/affairs/soldiering/dismissal.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/news.hpp"
#include "store/turn_state.hpp"

using Travellers = Processes;
using TroopOrders = Processes;

TEST_F(Travellers, EverybodyEndsUpSomewhere) {
  const City second = city("C3", han);
  second.LookID("L9"_id);
  faction("QI");
  const struct {
    const char *who, *columns;
    Id destination, position;
  } cases[] = {
      {"AT_HOME", "", second->ID, second->ID},
      {"CITY_LOST", "", foreign->ID, capital->ID},
      {"CITY_GONE", "", "C99"_id, capital->ID},
      {"PRISONER", R"({"IdentityID": "I3"})", foreign->ID, foreign->ID},
      {"COMMONER", R"({"IdentityID": "I1", "InfluenceID": ""})", foreign->ID, foreign->ID},
  };
  for (const auto& one : cases) {
    const Hero hero = officer(one.who, capital, one.columns);
    const Id lord = hero->InfluenceID;
    setHeroMove2CityAction(hero, capital->ID, one.destination, 2);
    pass(2);
    EXPECT_EQ(hero->Position, one.position) << one.who;
    EXPECT_EQ(hero->InfluenceID, lord) << one.who;
  }

  const Hero landless = officer("H1", capital, R"({"InfluenceID": "QI"})");
  setHeroMove2CityAction(landless, capital->ID, second->ID, 1);
  pass(1);
  EXPECT_TRUE(isSimple(landless));
  EXPECT_TRUE(story.cities[landless->Position].isMatchCityLook(Look::mainCity));
}

// A commoner wanders on while he travels, and may be hired and take the field before his days are over.
TEST_F(Travellers, WhoHasJoinedAnArmyMeanwhileStaysWithIt) {
  const City second = city("C3", han);
  for (Id style : {actionStyle::journey, actionStyle::governorJourney, actionStyle::troopTransfer}) {
    const Hero hero = officer("H" + style.text(), capital);
    army("A" + style.text(), hero);
    run(style, R"({"city": "C3", "influence": "HAN", "hero": ")" + hero->ID.text() + R"("})");
    EXPECT_EQ(hero->Position, capital->ID) << style.text();
    EXPECT_FALSE(second->LeaderID);
  }
}

TEST_F(Travellers, AGovernorTakesOverOnlyACityOfHisFaction) {
  const City second = city("C3", han, R"({"DevelopmentID": "D2"})");
  second.LeaderID(officer("OLD", second)->ID);
  const Hero governor = officer("H1", capital);
  const Hero tooLate = officer("H2", capital);
  setHeroMove2CityLeaderAction(governor, capital->ID, second->ID, 1, {}, 0, 1);
  setHeroMove2CityLeaderAction(tooLate, capital->ID, foreign->ID, 1, "D3"_id, 0, 0);
  pass(1);
  EXPECT_EQ(second.Leader(), governor);
  EXPECT_FALSE(second->DevelopmentID);
  EXPECT_EQ(second->extra.auto_immigrant, 0);
  EXPECT_EQ(second->extra.auto_soldier, 1);
  EXPECT_FALSE(foreign->LeaderID);
  EXPECT_EQ(story.cities[tooLate->Position].influence(), han);
}

TEST_F(Travellers, ALivingConsortGivesBirthAtTheFathersSide) {
  const Hero wife = officer("WIFE", capital, R"({"Sex": "女"})");
  officer("DEAD", capital, R"({"Sex": "女", "HealthyID": "H3"})");
  wife.edit().extra.good_opinion = 40;
  run(actionStyle::pregnancy, R"({"hero": "KING", "wife": "DEAD"})");
  run(actionStyle::pregnancy, R"({"hero": "KING", "wife": "WIFE"})");
  ASSERT_EQ(getChildren(king).size(), 1u);
  const Hero child = getChildren(king).front();
  EXPECT_EQ(child.Mother(), wife);
  EXPECT_EQ(child->Position, capital->ID);
  EXPECT_TRUE(child->SoloID);
  EXPECT_EQ(wife->extra.good_opinion, 0);
  EXPECT_EQ(king->extra.history.back().h, "喜得麟儿【" + child.FullName() + "】。");
  EXPECT_EQ(lastQueued<news::Naming>(story).child, child->ID);
}

TEST_F(Travellers, AMedicineWorksOnAnOfficerWhoIsStillOfTheFaction) {
  story.reference.city_speciality.edit(good("PILL", "S1"_id, 1, 1))->Effect = {
      R"({"hero": {"power": 2, "knowledge_exp": 30,
    "skill": "S1", "formation": "NONE", "army_style": "B002", "status": "S6", "longivity": 3}})"};
  const int death = king->DeathRound;
  run(actionStyle::medication, R"({"hero": "KING", "speciality": "PILL", "influence": "HAN"})");
  run(actionStyle::medication, R"({"hero": "RIVAL", "speciality": "PILL", "influence": "HAN"})");
  EXPECT_EQ(king->basePower, 72);
  EXPECT_EQ(king->KnowledgeExperience, 30);
  EXPECT_EQ(isHaveSkill(king, "S1"_id), 1);
  EXPECT_TRUE(king->extra.formation.empty());
  EXPECT_EQ(*king->extra.army_style_building, std::vector{"B002"_id});
  EXPECT_EQ(king->StatusID, HeroStatus::splendid);
  EXPECT_EQ(king->DeathRound, death + 3);
  EXPECT_EQ(rival->basePower, 70);

  for (Id after : {HeroStatus::splendid, HeroStatus::splendid, HeroStatus::splendid, HeroStatus::fine}) {
    refreshHeroStatus(king);
    EXPECT_EQ(king->StatusID, after) << "his spirits last a month";
    story.turn.objHeroStatus.clear();
    pass(10);
  }
}

TEST_F(TroopOrders, StratagemsReachOnlyTheRightSideInTheField) {
  const Army target = army("A1", rival, R"({"Morale": 30})");
  run(actionStyle::chaos, R"({"army": "A1", "influence": "HAN"})");
  target.edit().isOut = 1;
  run(actionStyle::chaos, R"({"army": "A1", "influence": "CHU"})");
  run(actionStyle::encouragement, R"({"army": "A1", "influence": "HAN"})");
  EXPECT_EQ(target->Status, armyStatus::normal);
  EXPECT_TRUE(story.news.arrInformation.empty());

  run(actionStyle::chaos, R"({"army": "A1", "influence": "HAN", "last_days": 4.7})");
  EXPECT_EQ(target->Status, armyStatus::chaos);
  EXPECT_EQ(target->extra.army_status_days, 4);
  EXPECT_EQ(lastNote(), "A1不幸中了计谋，部队一片混乱。");

  run(actionStyle::encouragement, R"({"army": "A1", "influence": "CHU"})");
  EXPECT_EQ(target->Morale, 80);
  EXPECT_EQ(story.news.arrEnermyInfo.size(), 1u);

  run(actionStyle::fakeOrder, R"({"army": "A1", "influence": "HAN"})");
  EXPECT_EQ(*target->isRetreat, 1);
  EXPECT_EQ(lastMessage().content, "A1中计被迫撤退。");
}

TEST_F(TroopOrders, ReinforcementsFillTheirUnitsOrGoHome) {
  const Army host = army("A1", king);
  const char* sent = R"({"army": "A1", "influence": "HAN", "city": "C1",
    "rescue": [{"index": 0, "style": "B002", "count": 300}, {"index": 0, "style": "B003", "count": 40}]})";
  run(actionStyle::reinforcement, sent);
  EXPECT_EQ(getArmyCount(host), 5300);
  EXPECT_EQ(capital->ArmyCount, 5040) << "those whose unit is no more";
  host.InfluenceID(chu->ID);
  run(actionStyle::reinforcement, sent);
  EXPECT_EQ(getArmyCount(host), 5300);
  EXPECT_EQ(capital->ArmyCount, 5380);
  EXPECT_EQ(lastMessage().content, "主公，340名援兵未能与所援之部会合，已回到【" + capital.Name() + "】。");
  start(actionStyle::reinforcement, 2, sent);
  setArmyDismiss(host);
  pass(2);
  EXPECT_EQ(capital->ArmyCount, 5720) << "who were on their way when the army ended";
}

TEST_F(TroopOrders, ATransferFindsACityAndNeverLosesItsEscort) {
  const City second = city("C3", han);
  const Hero escort = officer("H1", capital);
  const auto send = [&](const std::string& more) {
    escort.Position({});
    run(actionStyle::troopTransfer,
        R"({"influence": "HAN", "hero": "H1", "armycount": 100, "normalsoldier": 20, "hurtsoldier": 3, )" + more + "}");
  };
  send(R"("city": "C3", "hero_return": 1, "return_city": "C1")");
  EXPECT_EQ(second->ArmyCount, 5100);
  EXPECT_EQ(second->NormalSoldier, 5020);
  EXPECT_EQ(second->HurtSoldier, 3);
  EXPECT_FALSE(escort->Position);
  pass(5);
  EXPECT_EQ(escort->Position, capital->ID);

  second.edit().extra.city_surround = 1;
  send(R"("city": "C3")");
  EXPECT_EQ(capital->ArmyCount, 5100);
  EXPECT_EQ(escort->Position, second->ID);
  EXPECT_EQ(lastMessage().content,
            "主公，派往【" + second.Name() + "】的123人到时，城已被围，已改投【" + capital.Name() + "】。");

  second.InfluenceID(chu->ID);
  for (const char* lost : {R"("city": "C3")", R"("city": "GONE")"}) {
    send(lost);
    EXPECT_EQ(escort->Position, capital->ID) << lost;
  }
  EXPECT_EQ(capital->ArmyCount, 5300);
  EXPECT_EQ(lastMessage().content, "主公，派出的123人到时，所往之地已失，已改投【" + capital.Name() + "】。");
  EXPECT_EQ(allTold(story).size(), 3u);
}

TEST_F(TroopOrders, AConvoyLeavesWheneverItsOfficerAndItsMenAreThere) {
  const City second = city("C3", han);
  const Hero leader = officer("H1", capital);
  const Action order = start(actionStyle::troopConvoy, 0, R"({"city": "C3", "return_city": "C1", "hero": "H1",
    "influence": "HAN", "armycount": 3000, "food": 70, "hero_return": 1, "path": [{"x": 11, "y": 10}, {"x": 12, "y": 10}]})");
  pass(3);
  ASSERT_EQ(story.armies.size(), 1u);
  const Army convoy = story.heroArmies.first(leader->ID);
  EXPECT_EQ(convoy->TargetCity, second->ID);
  EXPECT_EQ(*convoy->MovePath, (Route{{12, 10}}));
  EXPECT_EQ(capital->ArmyCount, 2000);
  EXPECT_EQ(han->Food, 100000 - 70);
  EXPECT_GT(leader->ControlExperience, 0);
  EXPECT_EQ(order->Days, 30);

  setArmyInside(convoy, second);
  EXPECT_EQ(second->ArmyCount, 8000);
  pass(5);
  EXPECT_EQ(story.armies.size(), 0u);
  capital.ArmyCount(3000);
  const std::pair<std::function<void()>, std::function<void()>> hindrances[] = {
      {[&] { capital.LeaderID(leader->ID); }, [&] { capital.LeaderID({}); }},
      {[&] { leader.Position(second->ID); }, [&] { leader.Position(capital->ID); }},
      {[&] { second.InfluenceID(chu->ID); }, [&] { second.InfluenceID(han->ID); }}};
  for (const auto& [hinder, relieve] : hindrances) {
    hinder();
    pass(1);
    EXPECT_EQ(story.armies.size(), 0u);
    relieve();
  }
  pass(1);
  EXPECT_EQ(story.armies.size(), 1u);

  story.cities.remove(second);
  pass(1);
  EXPECT_FALSE(order);
}

TEST_F(TroopOrders, MassedMenMarchUnlessPeaceIsMadeOrTheirCityFalls) {
  const char* plan = R"({"city": "C1", "influence": "HAN", "attack_city": "C2", "attack_influence": "CHU"})";
  story.reference.path.add({"C2C1"_id, {1020, 1019, 1018}});
  start(actionStyle::massing, 150, plan);
  pass(149);
  const double massed = foreign->ArmyCount;
  EXPECT_NEAR(massed, 5000 + 14 * 13500, 14 * 1500);
  pass(1);
  EXPECT_EQ(lastMessage().title, "大军压境");
  EXPECT_NEAR(foreign->ArmyCount, (massed + 13500) / 5, 301);

  setInfluenceLeague(han, chu->ID, 0, Tie::league, 36);
  run(actionStyle::massing, plan);
  EXPECT_EQ(story.news.arrInformation.size(), 1u);

  const Action doomed = start(actionStyle::massing, 155, plan);
  foreign.InfluenceID({});
  pass(5);
  EXPECT_FALSE(doomed);
}
