#include "realm/affairs/trade/caravans.hpp"

#include "realm/throne/army/caravan_orders.hpp"
#include "realm/throne/army/field_endings.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/officer/codes.hpp"
#include "store/actions.hpp"
#include "store/news.hpp"
#include "trading_realm.hpp"

namespace {

class CaravanDispatch : public TradingRealm {
 protected:
  Army raise(Hero leader, bool isQuick = false) {
    const Outcome raised = carryOut(CityBusiness{capital, leader, second, 300, BusinessMode::cycle, isQuick});
    EXPECT_TRUE(raised.done) << raised.text;
    return getCityArmy2Business(capital).back();
  }
};

TEST_F(CaravanDispatch, EachLotLeavesTheStockThatItCameFrom) {
  const Id iron = good("铁矿石", "S5"_id, 10, 20, 10);
  setCitySpeciality2Name(capital, iron, 500);
  capital.edit().extra.business_speciality.push_back(iron);
  setCityStore2Name(capital, silk, 100000);
  const Army caravan = raise(merchant);
  refreshBusinessTeam(capital);

  EXPECT_TRUE(isOnMap(caravan));
  EXPECT_EQ(caravan->TargetCity, second->ID);
  EXPECT_EQ(caravan->extra.business_store.names(), std::vector{silk});
  EXPECT_EQ(caravan->extra.business_store.count(silk), 400);  // the root of the partner's people, from each stock
  EXPECT_EQ(getCitySpecialityCount2Name(capital, silk), 800);
  EXPECT_EQ(getCityStoreCount2Name(capital, silk), 99800);
}

TEST_F(CaravanDispatch, ItWaitsForACargoThatIsWorthTheWayAndWanted) {
  const Army caravan = raise(merchant);
  setCitySpeciality2Name(capital, silk, -834);  // 166 are worth 19,920
  EXPECT_FALSE(CityBusiness{capital}.hasWorthyLoad());
  story.updateRound(3 * roundsPerMonth);
  refreshBusinessTeam(capital);
  EXPECT_EQ(caravan.CityPosition(), capital);
  ASSERT_EQ(story.news.arrMutingInfo.size(), 1u) << "once a month he hears why";

  setCitySpeciality2Name(capital, silk, 1);
  setCityStore2Name(second, silk, 100000);
  refreshBusinessTeam(capital);
  EXPECT_EQ(caravan.CityPosition(), capital);

  setCityStore2Name(second, silk, -100000);
  refreshBusinessTeam(capital);
  EXPECT_TRUE(isOnMap(caravan));
}

TEST_F(CaravanDispatch, ADismissedOneLeavesItsGoodsWhereItsMenGo) {
  const double before = getCitySpecialityCount2Name(capital, silk) + getCityStoreCount2Name(capital, silk);
  const Army caravan = raise(merchant);
  refreshBusinessTeam(capital);
  ASSERT_TRUE(isOnMap(caravan));
  const FieldOrder dismissal = orderDismissal(caravan);
  EXPECT_THAT(dismissal.question.text, testing::HasSubstr("所载货物一并运回"));
  dismissal.give();
  EXPECT_FALSE(caravan);
  EXPECT_EQ(getCitySpecialityCount2Name(capital, silk) + getCityStoreCount2Name(capital, silk), before);
}

TEST_F(CaravanDispatch, LoadingStopsAtTheFirstLotThatDoesNotFit) {
  second.People(1e6);
  const Hero weakling = officer("H3", capital, R"({"Control": 1, "Power": 1, "Intelligence": 1, "Knowledge": 1})");
  const Id jade = good("玉佩", "S12"_id, 100, 900000, 500000);
  setCitySpeciality2Name(capital, jade, 1);
  capital.edit().extra.business_speciality.push_back(jade);
  EXPECT_TRUE(planCargo(capital, second, weakling).goods().empty());
  EXPECT_TRUE(planCargo(capital, second, {}).goods().empty());
  EXPECT_EQ(planCargo(capital, second, merchant).goods().names(), (std::vector{silk, jade}));
}

TEST_F(CaravanDispatch, ASmallCitySendsOneARoundAndFillsItUpWithTheMenThatItHas) {
  const std::array caravans{raise(merchant), raise(officer("H3", capital))};
  for (Army caravan : caravans) caravan.edit().ArmyCount[armySlot::main] = 0;
  capital.ArmyCount(100);
  const double money = std::exchange(han.edit().Money, 0), treasury = capital->extra.money;
  refreshBusinessTeam(capital);
  EXPECT_EQ(std::ranges::count_if(caravans, isOnMap), 0) << "nobody joins for nothing";
  han.edit().Money = money;
  refreshBusinessTeam(capital);

  EXPECT_EQ(std::ranges::count_if(caravans, isOnMap), 1);
  EXPECT_EQ(getArmyCount(caravans[0]) + getArmyCount(caravans[1]), 100);
  EXPECT_EQ(capital->ArmyCount, 0);
  EXPECT_LT(han->Money, money);
  EXPECT_EQ(money - han->Money, capital->extra.money - treasury);
}

TEST_F(CaravanDispatch, AQuickOneTravelsUnseen) {
  second.edit().PositionX = capital->PositionX + 2400;
  merchant.edit().extra.skill.assign(3, heroSkill::speed);
  const Army caravan = raise(merchant, true);
  refreshBusinessTeam(capital);
  EXPECT_FALSE(isOnMap(caravan));
  EXPECT_FALSE(merchant->Position);
  EXPECT_EQ(findAction(caravan, actionStyle::quickCaravan)->Days, 4);
  EXPECT_FALSE(carryOut(CaravanDisband{caravan}).done);
}

TEST_F(CaravanDispatch, DisbandedItsMenRejoinTheGarrison) {
  EXPECT_TRUE(carryOut(CaravanDisband{raise(merchant)}).done);
  EXPECT_EQ(capital->ArmyCount, 5000);
  EXPECT_EQ(capital->People, 40000);
  EXPECT_EQ(merchant->Position, capital->ID);
}

}  // namespace
