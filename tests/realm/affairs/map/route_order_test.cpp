#include "realm/affairs/map/route_order.hpp"

#include <gtest/gtest.h>

#include "realm/world/faction/relations.hpp"
#include "support/small_realm.hpp"

namespace {

class RouteChange : public testing::Test, protected SmallRealm {
 protected:
  const Influence han = player("Z1"), chu = faction("Z2");
  const City home = city("C1", han, R"({"PositionX": 640, "PositionY": 640})");
  const City foreign = city("C2", chu, R"({"PositionX": 2560, "PositionY": 640})");
  const Army host = army("A1", ruler("H1", home), R"({"Position": "", "isOut": 1, "ArmyX": 704, "ArmyY": 640,
                                                     "isRetreat": 1, "AttackArmy": "A9"})");
  void order(const PathChoice& choice) { setOrder(host, judgeRouteChange(host, choice).order.value().task); }
};

TEST_F(RouteChange, ReplacesTheOldOrdersAndNeedsNoRouteToWhatIsNear) {
  order({.city = home->ID});
  EXPECT_EQ(host->TargetCity, home->ID);
  EXPECT_FALSE(host->AttackArmy);
  EXPECT_TRUE(host->MovePath.empty());
  EXPECT_EQ(*host->isRetreat, 1);
  order({.path = {{1, 1}}});
  EXPECT_EQ(*host->isRetreat, 0) << "or it would do nothing at the end of its way";

  order({.city = foreign->ID, .path = {{1, 1}}});
  EXPECT_EQ(host->AttackCity, foreign->ID);
  EXPECT_FALSE(host->TargetCity);
  EXPECT_EQ(host->MovePath->back(), (MoveCell{40, 10}));
  EXPECT_EQ(*host->isRetreat, 0);
}

TEST_F(RouteChange, SparesAlliesAndSaysWhy) {
  const std::pair<Tie, const char*> cases[] = {{Tie::league, "主公，不能攻击同盟方！"},
                                               {Tie::vassal, "主公，不能攻击我方宗主国！"},
                                               {Tie::corps, "主公，不能攻击我方军团国家！"}};
  for (auto [tie, refusal] : cases) {
    setInfluenceLeague(han, chu->ID, 0, tie, 36);
    const RouteVerdict verdict = judgeRouteChange(host, {.city = foreign->ID});
    EXPECT_FALSE(verdict.order);
    EXPECT_EQ(verdict.refusal, refusal);
  }
  EXPECT_EQ(judgeRouteChange(host, {.city = city("C3", han, R"({"LookID": "L9"})")->ID}).refusal,
            "主公，此地不能驻军。");
  EXPECT_FALSE(judgeRouteChange(host, {.army = host->ID}).order);
  EXPECT_FALSE(judgeRouteChange(host, {}).order);
}

}  // namespace
