#include "realm/affairs/battle/forecast.hpp"

#include "realm/world/army/orders.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/army/two_factions.hpp"

namespace {

class Forecasts : public TwoFactions {
 protected:
  // 900 men of that kind, a day's march from the border city.
  Army besieger(std::string_view style) {
    const Army foe =
        field(enemyBorder, {1500, 640}, fmt::format(R"({{"ArmyStyle": ",,{},,", "ArmyCount": "0,0,900,0,0"}})", style));
    setOrder(foe, {ArmyOrder::attack, border->ID, {{1, 1}}});
    return foe;
  }
};

TEST_F(Forecasts, ASiegeIsLostToHarderBlows) {
  define(story.reference.army_style,
         R"({"ID": "MOB", "Type": "T1", "CityAttack": 1, "Defense": 1, "Blood": 1, "Hurt": 1})");
  define(story.reference.army_style,
         R"({"ID": "RAM", "Type": "T1", "CityAttack": 90000, "Defense": 90000, "Blood": 1, "Hurt": 1})");
  EXPECT_EQ(forecastSiege(border).own.lasts(), FightForecast::never) << "nobody attacks it";
  border.ArmyCount(1000);
  const Army mob = besieger("MOB");
  EXPECT_FALSE(forecastSiege(border).isLost());
  EXPECT_EQ(getMenLacking(border), 0);
  setOrder(mob, {});
  besieger("RAM");
  EXPECT_TRUE(forecastSiege(border).isLost());
  EXPECT_FALSE(forecastSiege(border).isEndedByHunger());
}

TEST_F(Forecasts, WithAsManyMenAsItLacksAPlaceHolds) {
  for (const double garrison : {0., 10., 500., 3000.}) {
    border.ArmyCount(garrison);
    const Army foe = field(enemyBorder, {1500, 640});
    setOrder(foe, {ArmyOrder::attack, border->ID, {{1, 1}}});
    const double lacking = getMenLacking(border);
    EXPECT_TRUE(lacking == 0 || forecastSiege(border).isLost());
    border.ArmyCount(garrison + lacking);
    EXPECT_FALSE(forecastSiege(border).isLost()) << garrison << " and " << lacking;
    story.armies.remove(foe);
  }
}

TEST_F(Forecasts, WhoRunsOutOfGrainLosesAFightThatHeWouldHaveWon) {
  const std::vector<Attacker> armies{{raise(home), 20}};
  enemyBorder.ArmyCount(100);
  EXPECT_GT(forecastAttack(armies, enemyBorder, countDaysFed(han)).odds(), 1);
  han.edit().Food = 0;
  const FightForecast hungry = forecastAttack(armies, enemyBorder, countDaysFed(han));
  EXPECT_TRUE(hungry.isLost());
  EXPECT_TRUE(hungry.isEndedByHunger());
}

TEST_F(Forecasts, WhatItsFriendsHaveTakenIsNoFoe) {
  const Army late = field(home, {1900, 640});
  setOrder(late, {ArmyOrder::attack, enemyBorder->ID, {{1, 1}}});
  enemyBorder.ArmyCount(900);
  EXPECT_GE(forecastFight(late, countDaysFed(late.influence())).foe.men, 900);
  enemyBorder.InfluenceID(han->ID);
  EXPECT_EQ(forecastFight(late, countDaysFed(late.influence())).foe.men, 0);
}

}  // namespace
