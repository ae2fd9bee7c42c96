// Armies that are destroyed and cities that fall.
#include <set>

#include "realm/affairs/actions/dispatch.hpp"
#include "realm/affairs/battle/battlefield.hpp"
#include "realm/affairs/battle/casualties.hpp"
#include "realm/affairs/battle/conquest.hpp"
#include "realm/affairs/battle/storming.hpp"
#include "realm/affairs/governing/owner.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/affairs/news/queue.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "support/told.hpp"

namespace {

class Defeat : public Battlefield {
 protected:
  // Everybody alive, whole or wounded, wherever he is.
  double countHeads() const {
    double heads = 0;
    for (City city : story.cities.all()) heads += city->People + city->ArmyCount + city->HurtSoldier;
    for (Army one : story.armies.all()) heads += getArmyCount(one) + getHurtSoldier(one) + one->extra.captive;
    return heads;
  }
  Army band(std::string_view id, std::string_view target) {
    const Army raiders = fighter(enemyHome, westOf(story.cities[Id(target)], 100));
    raiders.edit().ArmyType = armyType::bandits;
    setOrder(raiders, {ArmyOrder::attack, Id(target)});
    raiders.Leader().edit().Name = id;
    raiders.InfluenceID({});
    setSimpleHero(raiders.Leader());
    return raiders;
  }

  const Army army = fighter(border, westOf(enemyBorder, 150), R"({"AttackCity": "C3"})");
};

}  // namespace

TEST_F(Defeat, UnitsLoseMenFromTheFirstToTheLastAndOnlyABlowFinishesAnArmy) {
  const Army enemy = fighter(enemyHome, plain, R"({"ArmyStyle": "B002,,B002,,", "ArmyCount": "300,0,1000,0,0"})");
  setAttackDamage(enemy, army, 500);
  EXPECT_EQ(units(enemy->ArmyCount), (std::vector<double>{0, 0, 800, 0, 0}));
  EXPECT_LE(getHurtSoldier(enemy), 250);
  takeLosses(enemy, 2000);
  EXPECT_TRUE(enemy);
  EXPECT_EQ(enemy->extra.deaths, 2500);
  EXPECT_EQ(army->extra.kills, 500);
  setAttackDamage(enemy, army, 0);
  EXPECT_FALSE(enemy);
}

TEST_F(Defeat, TheWoundedOfADestroyedArmyGoToTheVictorAlone) {
  for (const Combatant& victor : {Combatant(army), Combatant(border)}) {
    const Army enemy = fighter(enemyHome, plain, R"({"ArmyCount": "0,0,0,0,0", "HurtSoldier": "400,0,0,0,0"})");
    const double heads = countHeads(), food = han->Food;
    setAttackDamage(enemy, victor, 0);
    EXPECT_EQ(countHeads(), heads);
    EXPECT_EQ(victor.isCity ? border->HurtSoldier + 0 : army->extra.captive + 0, 400);
    EXPECT_EQ(han->Food, food + 400);
  }
}

TEST_F(Defeat, EveryOfficerOfADestroyedArmyEndsInOnePlace) {
  std::set<std::string> endings;
  for (int battle = 0; battle < 30; ++battle) {
    const Army enemy = fighter(enemyHome, westOf(enemyBorder, 100));
    enemy.LieutenantID(comrade(enemy, "M" + std::to_string(battle))->ID);
    const std::vector<Hero> officers = enemy.officers();
    const Combatant victor = battle % 2 ? Combatant(army) : Combatant(border);
    setAttackDamage(enemy, victor, 5000);
    for (Hero hero : officers) {
      const Army keeper = isPrisoner2Army(hero);
      EXPECT_NE(bool(keeper), bool(hero->Position));
      endings.insert(hero->IdentityID.text() + " " + hero->InfluenceID->text() + " " + hero->Position->text() +
                     keeper->ID.text());
    }
  }
  EXPECT_EQ(endings, (std::set<std::string>{"I2 Z2 C3", "I3 Z2 A1", "I3 Z2 C2"}));
  EXPECT_EQ(story.news.officerFates.size(), 60u);
}

TEST_F(Defeat, CaptivesOfADestroyedArmyAreFreedOrChangeTheirKeeperAndThePlayerJudgesWhoFled) {
  const Hero theirs = realm.officer("P1", enemyHome),
             third = realm.officer("P2", realm.city("C5", realm.faction("Z3")));
  for (Hero captive : {theirs, third}) {
    bePrisoner(captive);
    captive.Position({});
  }
  army.captive_hero({theirs->ID, third->ID});
  const Hero leader = army.Leader();
  leader.item({realm.item("HORSE", han, R"({"StyleID": "S3"})")->ID});
  setAttackDamage(army, enemyBorder, 5000);
  EXPECT_EQ(theirs->IdentityID, HeroIdentity::official);
  EXPECT_TRUE(isPrisoner(third));
  EXPECT_EQ(third->Position, enemyBorder->ID);
  ASSERT_EQ(story.news.arrEscapeHero2Player.size(), 1u);
  EXPECT_EQ(story.news.arrEscapeHero2Player[0].hero, std::vector{leader->ID});
  EXPECT_EQ(leader->Position, border->ID);
}

TEST_F(Defeat, WhoDestroysAFactionsLastArmyGetsItsTreasury) {
  const Army last = fighter(enemyHome, plain, R"({"ArmyCount": "0,0,0,0,0"})");
  const Hero captive = comrade(last, "P1");
  bePrisoner(captive);
  army.captive_hero({captive->ID});
  for (City city : {enemyBorder, enemyHome}) city.InfluenceID({});
  setAttackDamage(last, army, 0);
  EXPECT_FALSE(chu);
  EXPECT_EQ(han->Food, 200000);
  EXPECT_EQ(getCount2History(army.Leader(), LifeEvent::factionDestroyed), 1);
  EXPECT_TRUE(isSimple(captive) && captive->Position && !isPrisoner2Army(captive)) << "its captive officers go free";
}

TEST_F(Defeat, ABlowGoesThroughTheGarrisonIntoTheArmiesWithinAndCountsOnce) {
  const Army within = raise(enemyBorder);
  enemyBorder.ArmyCount(100);
  setAttackDamage(enemyBorder, army, 1000);
  EXPECT_EQ(enemyBorder->HurtSoldier, 68);
  EXPECT_EQ(getArmyCount(within), 4100);
  EXPECT_EQ(army->extra.kills, 1000);
  EXPECT_EQ(enemyBorder.influence(), chu);
}

TEST_F(Defeat, EnginesBreakWallsAndThroughABreachTheTownSuffers) {
  const double byFoot = getWallDamage(enemyBorder, army);
  army.edit().ArmyStyle[1] = "B004"_id;
  army.edit().ArmyCount[1] = 1000000;
  const double byRams = getWallDamage(enemyBorder, army);
  EXPECT_GT(byRams, 100 * byFoot);
  enemyBorder.LookID("L42"_id);
  EXPECT_LT(getWallDamage(enemyBorder, army), byRams / 2);

  for (const double walls : {100, 99}) {
    enemyBorder.edit().ChengFang = walls;
    setAttackDamage(enemyBorder, army, 0);
    EXPECT_EQ(enemyBorder->NongYe < 500, walls < 100);
  }
}

TEST_F(Defeat, AFallenCityRewardsItsConquerorAndIsPlunderedOnceAYear) {
  const Hero king = chu.Leader(), freed = realm.officer("P1", home);
  king.Position(enemyBorder->ID);
  bePrisoner(freed, chu->ID, enemyBorder->ID);
  army.LieutenantID(comrade(army, "M")->ID);
  army.CounsellorID(comrade(army, "N")->ID);
  army.edit().HurtSoldier[0] = 7;
  enemyBorder.LookID("L1"_id);
  enemyBorder.People(1000000);
  enemyHome.People(3000000);
  enemyBorder.ArmyCount(0);
  setAttackDamage(enemyBorder, army, 0);

  EXPECT_EQ(enemyBorder.influence(), han);
  EXPECT_EQ(army->TargetCity, enemyBorder->ID);
  EXPECT_EQ(border->extra.money, 5591);
  EXPECT_EQ(han->Money, 100000 - 11181 + 50000);
  EXPECT_EQ(chu->Money, 50000);
  EXPECT_EQ(army.Counsellor()->Credit, 320);
  EXPECT_EQ(king->Position, enemyHome->ID);
  EXPECT_EQ(freed->IdentityID, HeroIdentity::official);

  setInfluence(enemyBorder, chu->ID);
  setCitySurrender(enemyBorder, army);
  EXPECT_EQ(chu->Money, 50000);
}

TEST_F(Defeat, ACityFallsOnceInTenDaysAndTheLastOneEndsItsLord) {
  const Army avenger = fighter(enemyHome, westOf(enemyBorder, 100));
  enemyBorder.ArmyCount(0);
  setAttackDamage(enemyBorder, army, 0);
  for (int day = 1; day <= 10; ++day) {
    for (Action action : story.actions.all()) doAction(action);
    setAttackDamage(enemyBorder, avenger, 0);
    EXPECT_EQ(enemyBorder.influence(), day < 10 ? han : chu);
  }
  EXPECT_EQ(avenger->extra.annihilation_city, 1);
  EXPECT_EQ(story.news.arrCitySurrender2Player, std::vector<std::string>{"【C3】被【Z2】攻陷"});

  story.armies.remove(avenger);
  const double food = han->Food + chu->Food;
  for (City city : {enemyBorder, enemyHome}) setCitySurrender(city, army);
  EXPECT_FALSE(chu);
  EXPECT_EQ(han->Food, food);
  EXPECT_TRUE(story.heroes["KING2"_id]->Position);
}

TEST_F(Defeat, ThePlayerMayLeaveACityThatAnotherLordHasTakenFirst) {
  const City abroad = realm.city("C5", realm.faction("Z3"));
  const Army resting = raise(home);
  setOrder(resting, {ArmyOrder::campaign, enemyBorder->ID});
  setCitySurrender(enemyBorder, fighter(abroad, westOf(enemyBorder, 100)));
  const auto question = std::get<news::Confirm>(takeInformation(story).value());
  question.answer(story, false);
  EXPECT_EQ(army->AttackCity, enemyBorder->ID);
  attackFirst(army, enemyHome);  // as a gate on its way
  question.answer(story, true);
  EXPECT_FALSE(army->AttackCity);
  EXPECT_FALSE(getStandingOrder(resting));
  EXPECT_EQ(army->TargetCity, border->ID);
}

TEST_F(Defeat, ThePlayerMayCallBackThoseWhoComeTooLateToSaveHisCity) {
  const Army relief = fighter(home, westOf(border, 400)), returning = fighter(border, westOf(border, 500));
  for (Army one : {relief, returning}) setOrder(one, {ArmyOrder::march, border->ID, {{1, 1}}});
  setCitySurrender(border, fighter(enemyHome, westOf(border, 100)));
  EXPECT_TRUE(std::holds_alternative<news::LostCities>(takeInformation(story).value()));
  std::get<news::Confirm>(takeInformation(story).value()).answer(story, true);
  for (Army one : {relief, returning}) EXPECT_EQ(one->TargetCity, home->ID);
}

TEST_F(Defeat, RaidersFoundAFactionInTheCityThatTheyCameForAndTheOtherBandsJoin) {
  const Army first = band("角", "C3"), second = band("宝", "C3"), stranger = band("梁", "C4");
  enemyBorder.ArmyCount(0);
  setAttackDamage(enemyBorder, stranger, 0);
  EXPECT_EQ(enemyBorder.influence(), chu);
  EXPECT_EQ(stranger->extra.annihilation_city, 0);

  setAttackDamage(enemyBorder, first, 0);
  const Influence founded = enemyBorder.influence();
  EXPECT_EQ(founded->InfluenceName, "张角");
  EXPECT_EQ(founded.Leader(), first.Leader());
  EXPECT_EQ(first.Leader()->IdentityID, HeroIdentity::ruler);
  EXPECT_EQ(second.influence(), founded);
  EXPECT_EQ(second.Leader().influence(), founded);
  EXPECT_FALSE(stranger.influence());
}

TEST_F(Defeat, HiredRaidersHandTheCityToWhoeverHasSentThem) {
  const Influence sponsor = realm.faction("Z3");
  realm.ruler("KING3", realm.city("C5", sponsor));
  const Army raiders = band("角", "C3");
  raiders.edit().extra.volunteer_influence = sponsor->ID;
  enemyBorder.ArmyCount(0);
  setAttackDamage(enemyBorder, raiders, 0);
  EXPECT_EQ(enemyBorder.influence(), sponsor);
}

TEST_F(Defeat, TheFirstNomadCityThatThePlayerTakesUnitesTheSteppe) {
  const Influence hu = realm.faction("Z3", R"({"CultureID": "C2"})");
  chu.edit().CultureID = enemyBorder.edit().CultureID = cultureCode::nomad;
  const City camp = realm.city("C5", chu, R"({"CultureID": "C2"})");
  for (City city : {enemyBorder, camp}) setCitySurrender(city, army);
  EXPECT_EQ(getLeague2Influence(chu, hu->ID), Tie::league);
  EXPECT_GE(home->MinZhong, 520);
  ASSERT_EQ(allTold(story).size(), 1u);
  EXPECT_EQ(lastTold(story).title, "攻陷游牧");
}

TEST_F(Defeat, TheFallOfTheRulersSeatIsToldAndReportedThoughNobodyHasFoughtForIt) {
  home.ArmyCount(0);
  setCitySurrender(home, fighter(enemyHome, westOf(home, 100)));
  EXPECT_EQ(lastTold(story).title, "都城陷落");
  EXPECT_THAT(lastTold(story).content, testing::HasSubstr("暂驻【C2】"));
  EXPECT_EQ(story.news.objBattleResult.at(0).city_id, home->ID);
  EXPECT_THAT(story.chronicle.begin()->Content, testing::StartsWith("C1失守"));
  clearArmyAction(army);
  EXPECT_TRUE(isAtWar2Influence(han, chu->ID)) << "though nobody marches any more";
}

TEST_F(Defeat, ThePlayerHearsHowHisRulerEscapedAndOfHisFirstConquestAlone) {
  const Army guard = fighter(border, westOf(enemyBorder, 100));
  guard.LeaderID(han.Leader()->ID);
  setAttackDamage(guard, enemyBorder, 5000);
  EXPECT_EQ(
      lastTold(story).content,
      "【" + guard->Name + "】全军覆没。大旗倒下时，亲兵把主公推上了马。十余骑连夜奔往【C2】，身后再没有人跟来。");

  std::vector<std::string> titles;
  for (City city : {enemyBorder, enemyHome}) {
    city.ArmyCount(0);
    setAttackDamage(city, army, 0);
  }
  for (const Told& told : allTold(story)) titles.push_back(told.title);
  EXPECT_EQ(std::ranges::count(titles, "首克一城"), 1);
}
