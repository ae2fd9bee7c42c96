#include "realm/affairs/life/allegiance.hpp"

#include "realm/affairs/actions/travel.hpp"
#include "realm/world/item/equipment.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/offices.hpp"
#include "realm/world/officer/opinion.hpp"
#include "realm/world/officer/persuasion.hpp"
#include "realm/world/officer/posts.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/actions.hpp"
#include "support/officer_fixture.hpp"

using Allegiance = OfficerFixture;

TEST_F(Allegiance, EachChangeOfIdentityHasItsTerms) {
  using namespace HeroIdentity;
  story.reference.influence_offical.add({.ID = "X1"_id});
  const struct {
    Id from, to;
    std::optional<Id> faction;
    double loyalty, pay;
    bool keepsOffice;
  } cases[] = {
      {official, official, han->ID, 90, 25, true},  {official, official, {}, 90, 25, true},
      {official, official, chu->ID, 70, 10, false}, {prisoner, official, {}, 70, 10, false},
      {prisoner, official, han->ID, 90, 25, true},  {official, consort, {}, 70, 10, false},
      {official, prisoner, {}, 90, 25, true},       {official, HeroIdentity::ruler, {}, 100, 10, false},
      {official, commoner, Id(), 0, 0, false},      {official, candidate, han->ID, 70, 10, false},
  };
  for (const auto& change : cases) {
    SCOPED_TRACE(change.from.text() + " to " + change.to.text());
    const Hero man = officer("H9", capital, R"({"Income": 25, "OfficalID": "X1"})");
    man.edit().IdentityID = change.from;
    setInfluence(man, change.to, change.faction);
    EXPECT_EQ(man->IdentityID, change.to);
    EXPECT_EQ(man->InfluenceID, change.faction.value_or(han->ID));
    EXPECT_EQ(man->Honor, change.loyalty);
    EXPECT_EQ(man->Income, change.pay);
    EXPECT_EQ(isHaveOffical(man, "X1"_id), change.keepsOffice);
  }
}

TEST_F(Allegiance, WhoChangesSidesLeavesPostsAndFavourAndBringsHisTreasures) {
  const Hero second = officer("H4", capital);
  const Army host = army("A1", hero, R"({"CounsellorID": "H4"})");
  const Item sword = item("T1", han, R"({"StyleID": "S1", "Power": 10})");
  host.edit().Name = hero.FullName() + "援军";
  capital.LeaderID(hero->ID);
  han.edit().CounsellorID = hero->ID;
  addItem(hero, sword);
  setHeroGoodOpinion(hero, 50);

  setInfluence(hero, HeroIdentity::official, chu->ID, abroad->ID);

  EXPECT_EQ(isJoinArmy(second), host);
  EXPECT_EQ(host->LeaderID, second->ID);
  EXPECT_EQ(host->Name, second.FullName() + "援军");
  EXPECT_FALSE(host->CounsellorID || capital->LeaderID || han->CounsellorID);
  EXPECT_EQ(sword->InfluenceID, chu->ID);
  EXPECT_FALSE(isHaveItem(hero, sword));
  EXPECT_EQ(hero.Power(), 80);
  EXPECT_EQ(getCity2Position(hero), abroad);
  ASSERT_EQ(hero->extra.influence.size(), 1u);
  EXPECT_EQ(hero->extra.influence[0].n, "楚");
  EXPECT_EQ(hero->extra.influence[0].t, "rival");

  addItem(hero, sword);
  setInfluence(hero, HeroIdentity::commoner, Id());
  EXPECT_TRUE(isHaveItem(hero, sword));
  EXPECT_FALSE(sword->InfluenceID);

  removeArmyLeader(second);
  EXPECT_FALSE(host);
}

TEST_F(Allegiance, ACaptiveStaysOfHisFactionUntilHeIsFreed) {
  capital.LeaderID(hero->ID);
  bePrisoner(hero, chu->ID, abroad->ID);
  EXPECT_TRUE(isPrisoner(hero) && isHero2Player(hero));
  EXPECT_FALSE(isLeader2City(hero));
  EXPECT_EQ(hero->extra.history.back().h, "在彭城被楚抓住囚禁。");
  for (int i = 0; i < 2; ++i) bePrisoner(hero, han->ID);
  EXPECT_EQ(hero->Position, abroad->ID);
  EXPECT_EQ(hero->extra.history.back().h, "被汉抓住收监。");
  EXPECT_EQ(getCount2History(hero, LifeEvent::captured), 2);

  hero.edit().extra.prison_charge = 3;
  setInfluence(hero);
  EXPECT_EQ(hero->extra.prison_charge, 0);
  setSimpleHero(hero);
  EXPECT_TRUE(isSimple(hero));
  EXPECT_EQ(hero->Honor, 70);
}

TEST_F(Allegiance, PersuasionWeighsBothMenAndBothLords) {
  const Hero target = officer("H4", abroad, R"({"Honor": 96, "Friendly": 520, "Income": 10})");
  han.edit().CounsellorID = hero->ID;
  hero.edit().Credit = 400;
  addSkill(hero, "S19"_id);
  addSkill(lord, "S98"_id);
  const double against = 4 + 130 + 50 + 150 + 100 + 90 + 70 + 70;
  const double inFavour = 70 + 50 + 80 + 80 + 31 + 100 + 35 + 18 + 20;
  const auto score = [&] {
    story.random.state = 7;
    return getAdvisePrisonerSuccessful(hero, target);
  };
  const double plain = score();
  EXPECT_NEAR(plain, against - inFavour - 50, 10);
  capital.edit().EventID = abroad.edit().EventID = "E12"_id;
  EXPECT_DOUBLE_EQ(score(), plain - 70 - 35);

  const auto harderInACity = [&] {
    const double onAVisit = score();
    story.random.state = 7;
    return getAdvisePrisonerSuccessful2City(hero, target) - onAVisit;
  };
  EXPECT_NEAR(harderInACity(), (480 - 130) - (480 - 80), 1e-9);
  target.edit().Honor = 100;
  target.edit().extra.quality = "Q1"_id;
  EXPECT_NEAR(harderInACity(), -50 + 400 + 200, 1e-9);
  addEnermyInfluence(target, han->ID);
  EXPECT_EQ(score(), 100000);
}

TEST_F(Allegiance, OnlyOfficialsYieldToACaptor) {
  chu.edit().StyleID = "S1"_id;
  chu.edit().Famous = 900;
  lord.Friendly(200);
  EXPECT_EQ(getSurrenderOrFree(hero, chu), 600 + 270 + (700 + 100 + 300) - (1000 + 900 + 500));
  EXPECT_EQ(getSurrenderOrFree(lord, chu), 1);
  EXPECT_EQ(getSurrenderOrFree(hero, {}), 0);
}

TEST_F(Allegiance, ATravellerIsNowhereUntilHeArrives) {
  abroad.edit().PositionX = capital->PositionX + 1200;
  hero.edit().baseControl = 100;
  EXPECT_EQ(getDays2MoveCity(hero, capital, abroad), 2);
  EXPECT_EQ(getDays2MoveCity(hero, capital, capital), 1);
  hero.edit().extra.skill.assign(6, "S93"_id);
  EXPECT_EQ(getDays2MoveCity(hero, capital, abroad), 1);

  setHeroMove2CityAction(hero, capital->ID, abroad->ID, 2);
  EXPECT_FALSE(getCity2Position(hero));
  const Action journey = findAction(hero, "R1"_id);
  EXPECT_EQ(journey->Days, 2);
  EXPECT_EQ(decode<Journey>(journey->Content).city, abroad->ID);
}

TEST_F(Allegiance, AMinorPlaceCountsAsItsCity) {
  const City hall = facility("C3", abroad, "L600"_id);
  hero.Position(hall->ID);
  hall.LeaderID(hero->ID);
  EXPECT_EQ(getCity2Position(hero), abroad);
  EXPECT_EQ(getHeroPosition(hero).x, abroad->PositionX);
  EXPECT_EQ(isLeader2City(hero), hall);
  const City mine = facility("C4", abroad, "L14"_id);
  hero.Position(mine->ID);
  EXPECT_EQ(getCity2Position(hero), mine);
  EXPECT_FALSE(isImportantPeople2City(hero));
}
