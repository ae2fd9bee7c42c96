#include "realm/affairs/battle/encounters.hpp"

#include "realm/affairs/battle/battlefield.hpp"
#include "realm/affairs/battle/targets.hpp"
#include "realm/world/army/orders.hpp"

using Encounters = Battlefield;

TEST_F(Encounters, WhoPassesByStrikesUntilHeHasGoneOn) {
  const Army foe = fighter(home, westOf(enemyBorder, 320));
  const MoveCell here{int(foe.point().x) / 64, int(foe.point().y) / 64};
  EXPECT_FALSE(getEncounter(foe, enemyBorder)) << "he stays where he is";
  Route way;
  for (int step = 1; step <= 20; ++step) way.push_back({here.x + step, here.y});
  setOrder(foe, {ArmyOrder::attack, enemyHome->ID, way});
  EXPECT_GT(getEncounter(foe, enemyBorder).first, 0);
  EXPECT_THAT(getAttackers(enemyBorder), testing::ElementsAre(foe));
  const Army inHisWay = fighter(enemyHome, westOf(enemyBorder, 200));
  EXPECT_TRUE(getEncounter(foe, inHisWay));
}
