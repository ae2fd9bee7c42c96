#include "realm/throne/army/mobilisation.hpp"

#include "realm/throne/orders/war_realm.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/garrison.hpp"

namespace {

struct Mobilising : WarRealm {
  const Hero captain = realm.officer("CAPTAIN", home, able), sergeant = realm.officer("SERGEANT", home, able);
  static constexpr const char* able = R"({"Control": 90, "ArmyCount": 20000})";
  Mobilising() {
    han.edit().Money = 1e6;
    han.edit().Food = 1e7;
    home.LeaderID(realm.officer("GOVERNOR", home, able)->ID);
    home.ArmyCount(30000);
    home.edit().NormalSoldier = 4000;
  }
};

TEST_F(Mobilising, ReservesAreTakenInAndSpareMenFormArmiesOrFillThemUp) {
  const Army worn = raise(border, mainTroops);
  border.ArmyCount(9000);
  give(suggestMobilisation(han));
  ASSERT_EQ(getCityArmy2Battle(home).size(), 1);
  EXPECT_GE(getArmyCount(getCityArmy2Battle(home).front()), 9000);
  EXPECT_GT(getArmyCount(worn), 5000);
  EXPECT_EQ(home->NormalSoldier, 0);
  EXPECT_EQ(home->extra.auto_soldier, 1);
}

TEST_F(Mobilising, EnoughStayBehindToDeterTheStrongestNeighbour) {
  home.edit().NearCity = {enemyBorder->ID};
  enemyBorder.ArmyCount(60000);
  EXPECT_TRUE(suggestMobilisation(han).armies.empty());
  enemyBorder.ArmyCount(20000);
  const Mobilisation plan = suggestMobilisation(han);
  ASSERT_EQ(plan.armies.size(), 1);
  EXPECT_LE(plan.armies.front().men, 30000 - 0.4 * 20000);
}

TEST_F(Mobilising, NobodyIsCalledToArmsWhomTheRealmCannotFeedOrPay) {
  EXPECT_FALSE(suggestMobilisation(han).levies.empty());
  han.edit().Food = 0;
  EXPECT_TRUE(suggestMobilisation(han).levies.empty());
  han.edit().Food = 1e7;
  han.edit().Money = 0;
  EXPECT_FALSE(suggestMobilisation(han).isWorthwhile());
}

TEST_F(Mobilising, OfficersGoWhereMenWaitForALeader) {
  border.ArmyCount(30000);
  for (const char* id : {"A", "B", "D", "E", "F", "G", "I", "J", "K"}) realm.officer(id, home);
  const Mobilisation plan = suggestMobilisation(han);
  ASSERT_EQ(plan.journeys.size(), 1);
  EXPECT_EQ(plan.journeys.front().target, border);
  give(plan);
  EXPECT_TRUE(suggestMobilisation(han).journeys.empty()) << "they are on their way";
}

}  // namespace
