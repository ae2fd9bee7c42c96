#include "realm/affairs/governing/development.hpp"

#include "realm/affairs/governing/two_cities.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/officer/history.hpp"
#include "store/turn_state.hpp"

namespace {

struct Development : TwoCities {
  const Hero xiao = governor("XIAO", home, R"({"Control": 100})");

  void develop(Id policy) {
    home.edit().DevelopmentID = policy;
    for (Hero hero : story.heroes.all()) resetAction(hero);
    cityDevelopmentAction(home);
  }
};

TEST_F(Development, APolicyRaisesItsValuesInTheCityAndItsBuildingsAndIsPaidIntoItsTreasury) {
  const City building = facility("B1", home, "L101"_id);
  const Hero busy = officer("BUSY", home, R"({"isAction": 1})");
  home.edit().DevelopmentID = cityPolicy::production;
  cityDevelopmentAction(home);

  for (City city : {home, building}) {
    for (CityValue value : {&CityRow::NongYe, &CityRow::GongYe, &CityRow::ShangYe})
      EXPECT_THAT((*city).*value, between(501, 507));
    EXPECT_EQ(city->MinZhong, 500);
  }
  EXPECT_GT(home->extra.money, 0);
  EXPECT_EQ(han->Money + home->extra.money, 100000);
  EXPECT_EQ(getBookedMoney(story, moneyAccount::cityDevelopment), home->extra.money);
  EXPECT_EQ(getCount2Record(xiao, "R1"_id), 1);
  EXPECT_EQ(busy->Credit, 0);

  const double once = home->NongYe;
  cityDevelopmentAction(home);
  EXPECT_EQ(home->NongYe, once) << "everybody has had his task";
}

TEST_F(Development, AFulfilledPolicyTurnsToEverythingAndNoIdleWorkIsPaid) {
  home.edit().NongYe = home.edit().GongYe = home.edit().ShangYe = 999;
  develop(cityPolicy::production);
  EXPECT_EQ(home->DevelopmentID, cityPolicy::everything);
  EXPECT_GT(home->MinZhong, 500);

  home.edit().MinZhong = home.edit().ChengFang = 999;
  home.edit().NormalSoldier = 0;
  const double money = han->Money;
  develop(cityPolicy::recruiting);
  EXPECT_EQ(han->Money, money);
}

TEST_F(Development, AGovernorRecruitsWhatTheTreasuryBuysOnceARound) {
  home.edit().MinZhong = home.edit().ChengFang = 999;
  const struct {
    double money, marker, men, left;
  } cases[] = {{1000, 0, 500, 250}, {300, 0, 200, 0}, {1000, 1, 0, 1000}, {0, 0, 0, 0}};
  for (const auto& one : cases) {
    han.edit().Money = one.money;
    home.edit().NormalSoldier = 500;
    home.edit().extra.recruit_soldier = one.marker;
    home.ArmyCount(0);
    develop(cityPolicy::recruiting);
    EXPECT_EQ(home->ArmyCount, one.men) << one.money;
    EXPECT_EQ(home->NormalSoldier, 500 - one.men);
    EXPECT_EQ(han->Money, one.left);
  }
}

TEST_F(Development, OfficialsOfAFinishedCityWinOverThoseWhomTheRulerWants) {
  setValues(home, 999, 100);
  ruler("LIU", home, R"({"Friendly": 600})");
  const Hero stubborn = officer("CAPTIVE", abroad, R"({"Intelligence": 199, "Knowledge": 199, "Income": 500})");
  bePrisoner(stubborn, han->ID, home->ID);
  const Hero wanderer = officer("FREE", city("WILD"), R"({"Intelligence": 1, "Knowledge": 1, "Friendly": 550})");
  wanderer.Position(home->ID);

  han.edit().extra.counsellor_employ = {0};
  develop(cityPolicy::everything);
  EXPECT_FALSE(wanderer->InfluenceID);
  EXPECT_EQ(stubborn->InfluenceID, chu->ID);
  EXPECT_GT(stubborn->Friendly, 510) << "both officials have talked to him";

  story.turn = {};
  han.edit().extra.counsellor_employ = {1};
  develop(cityPolicy::everything);
  EXPECT_EQ(wanderer->InfluenceID, han->ID);
  EXPECT_EQ(han->Money, 100000);
}

TEST_F(Development, TheComputerGrowsForNothingAndRecruitsUpToAFifthOfItsPeople) {
  governor("XIANG", abroad, R"({"Control": 60})");
  abroad.edit().NongYe = 999;
  abroad.ArmyCount(19999);
  cityDevelopmentAction3(abroad);
  EXPECT_EQ(abroad->ArmyCount, 19999 + 4200);
  EXPECT_EQ(abroad->NormalSoldier, 800);
  EXPECT_THAT(abroad->ChengFang, between(512, 522));
  cityDevelopmentAction3(abroad);
  EXPECT_EQ(abroad->NormalSoldier, 800);
  EXPECT_EQ(chu->Money, 100000);

  const struct {
    double garrison, walls;
    Id policy;
  } cases[] = {
      {9999, 999, cityPolicy::recruiting}, {10000, 499, cityPolicy::defence}, {10000, 500, cityPolicy::everything}};
  for (const auto& one : cases) {
    for (City city : {home, abroad}) {
      city.ArmyCount(one.garrison);
      city.edit().ChengFang = one.walls;
      refreshCityDevelopment(city);
    }
    EXPECT_EQ(abroad->DevelopmentID, one.policy);
    EXPECT_FALSE(home->DevelopmentID);
  }
}

TEST_F(Development, ThePlayersLesserPlacesGrowWithoutAGovernor) {
  const City village = place("V", han, R"({"LookID": "L10"})");
  cityDevelopmentAction2(village);
  EXPECT_THAT(village->ZhiAn, between(510, 530));
  EXPECT_EQ(village->ShengYu, 500);
}

}  // namespace
