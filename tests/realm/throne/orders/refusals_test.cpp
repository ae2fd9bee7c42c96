// What a ruler may not do, and the words that he hears. But for the one condition each attempt would go on.
#include <gtest/gtest.h>

#include "realm/throne/army/garrison_orders.hpp"
#include "realm/throne/city/administration.hpp"
#include "realm/throne/city/credit.hpp"
#include "realm/throne/city/developing.hpp"
#include "realm/throne/city/harsh_measures.hpp"
#include "realm/throne/city/markets.hpp"
#include "realm/throne/city/palace_demolition.hpp"
#include "realm/throne/diplomacy/treaties.hpp"
#include "realm/throne/officer/hiring.hpp"
#include "realm/throne/officer/household.hpp"
#include "realm/throne/officer/palace_examination.hpp"
#include "realm/throne/officer/recommendation.hpp"
#include "realm/throne/orders/governed_realm.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/faction/codes.hpp"
#include "store/actions.hpp"
#include "store/check.hpp"

namespace {

struct Refusing : GovernedRealm {
  template <class Order> std::string refusalOf(Order order) {
    const std::string before = checksum(story);
    const Outcome outcome = carryOut(order);
    EXPECT_FALSE(outcome.done);
    EXPECT_EQ(checksum(story), before);
    return outcome.text;
  }
  void begin(Id process) { addAction(story, process, 30, {R"({"city": "C001", "influence": "Z1"})"}); }
  CityExtra& extra() { return capital.edit().extra; }
};

struct Refusal {
  const char* words;
  std::string (*attempt)(Refusing& its);
};

void expectAll(std::initializer_list<Refusal> refusals) {
  for (const Refusal& refusal : refusals) {
    SCOPED_TRACE(refusal.words);
    Refusing realm;
    EXPECT_EQ(refusal.attempt(realm), refusal.words);
  }
}

TEST(Refusals, WhatIsUnderWayIsNotBegunAgain) {
  using namespace actionStyle;
  expectAll({
      {"本城百工正在劳作。",
       [](Refusing& its) { return its.begin(department), its.refusalOf(CityDepartment{its.capital}); }},
      {"本城已有投资。",
       [](Refusing& its) { return its.begin(investment), its.refusalOf(CityInvestment{its.capital}); }},
      {"此城正在铸币。", [](Refusing& its) { return its.begin(minting), its.refusalOf(InfluenceCoin{its.capital}); }},
      {"科举正在筹备。",
       [](Refusing& its) { return its.begin(examination), its.refusalOf(ExaminationPreparation{its.han}); }},
      {"此城尚有分期未清。",
       [](Refusing& its) {
         its.begin(cityLoan);
         return its.refusalOf(CityCredit{its.capital, CityCredit::borrowByInstalments, 100});
       }},
  });
}

TEST(Refusals, WhatIsDoneForThisTimeIsNotDoneTwice) {
  expectAll({
      {"本年度税率已改。",
       [](Refusing& its) {
         return its.extra().modify_tax = 1, its.refusalOf(CityTax{its.capital, 30});
       }},
      {"本年度选拔人才已有人选，请过目。",
       [](Refusing& its) {
         its.han.edit().extra.select_genius2 = 1;
         return its.refusalOf(TalentRecommendation{its.capital});
       }},
      {"科举已开。",
       [](Refusing& its) {
         its.han.edit().extra.open_examination = 1;
         return its.refusalOf(ExaminationPreparation{its.han});
       }},
      {"本年度的殿试已经结束。",
       [](Refusing& its) {
         its.han.edit().extra.palace_examination = 1;
         return its.refusalOf(PalaceExamination{its.capital});
       }},
  });
}

TEST(Refusals, NobodyGetsMoneyMenOrLandOutOfNothing) {
  expectAll({
      {"请输入数量。",
       [](Refusing& its) {
         return its.refusalOf(GoodwillGift{{its.capital, its.chu, its.clerk}, -1000, 90000});
       }},
      {"请输入数量。",
       [](Refusing& its) {
         its.han.edit().StyleID = factionRank::duke;
         its.han.edit().Famous = 99999;
         return its.refusalOf(FiefGrant{its.capital, its.clerk, {its.second}, -1000});
       }},
      {"封地中须有一座城。",
       [](Refusing& its) {
         its.han.edit().StyleID = factionRank::duke;
         its.han.edit().Famous = 99999;
         its.second.LookID(placeLook::pass);
         return its.refusalOf(FiefGrant{its.capital, its.clerk, {its.second}});
       }},
      {"本城百姓已无余粮。",
       [](Refusing& its) {
         return its.extra().food = 0, its.refusalOf(BuyInfluenceFood{its.capital, 1000});
       }},
      {"本城百姓无钱购粮。",
       [](Refusing& its) {
         return its.extra().money = 0, its.refusalOf(SellInfluenceFood{its.capital, 10000});
       }},
      {"本城人口已满。",
       [](Refusing& its) {
         return its.capital.People(1e9), its.refusalOf(CitySoldierDismiss{its.capital, 1000});
       }},
      {"C001驻军已满。",
       [](Refusing& its) {
         its.capital.ArmyCount(MAX_ARMYCOUNT);
         return its.refusalOf(
             ArmyDisband{its.capital,
                         its.realm.army("A1", its.clerk, R"({"ArmyStyle": ",,B002,,", "ArmyCount": "0,0,5000,0,0"})")});
       }},
      {"主公，本城尚有债务未结清，请先结清债务，再执行指令。",
       [](Refusing& its) { return its.extra().debit_coin = 100, its.refusalOf(CityRevoke{its.capital}); }},
  });
}

// A form offers none of this: but a form is no rule.
TEST(Refusals, AnOrderAsksForNoMoreThanThereIsAndForNobodyElsesPeople) {
  expectAll({
      {"请输入数量。",
       [](Refusing& its) {
         return its.refusalOf(CityConstruction{its.capital, -5000});
       }},
      {"请输入数量。",
       [](Refusing& its) {
         const City site = its.realm.facility("F1", its.capital, "L101"_id);
         return its.refusalOf(CityInvestment{its.capital, {site}, -5000});
       }},
      {"请输入数量。",
       [](Refusing& its) {
         return its.refusalOf(CityImmigrant{its.capital, its.second, -4000});
       }},
      {"请输入数量。",
       [](Refusing& its) {
         return its.refusalOf(CitySoldierDismiss{its.capital, -1000});
       }},
      {"请输入数量。",
       [](Refusing& its) {
         return its.refusalOf(
             SendArmySoldier{.city = its.capital, .target = its.second, .garrison = -1, .reserves = 9});
       }},
      {"不能大于5000。",
       [](Refusing& its) {
         return its.refusalOf(SendArmySoldier{.city = its.capital, .target = its.second, .reserves = 5001});
       }},
      {"不能大于5000。",
       [](Refusing& its) {
         return its.refusalOf(CitySoldierDismiss{its.capital, 5001});
       }},
      {"请选择目标。",
       [](Refusing& its) {
         return its.refusalOf(CityImmigrant{its.capital, its.foreign, 4000});
       }},
      {"请选择目标。",
       [](Refusing& its) {
         return its.refusalOf(GoodwillGift{{its.capital, its.han, its.clerk}, 90000});
       }},
      {"请选择人选。",
       [](Refusing& its) {
         return its.refusalOf(GoodwillGift{{its.capital, its.chu, its.rival}, 90000});
       }},
      {"请选择人选。",
       [](Refusing& its) {
         return its.refusalOf(CityLeader{its.capital, its.rival});
       }},
      {"木材资源不足。",
       [](Refusing& its) {
         Stock cargo;
         cargo.add(its.stock("木材", 10), 11);
         return its.refusalOf(GoodsTransport{its.capital, its.second, cargo});
       }},
      {"本城尚无太守。",
       [](Refusing& its) {
         return its.capital.LeaderID({}), its.refusalOf(CityAutoBusiness{its.capital, Id("木材"), 9});
       }},
      {"主公，本城尚有部队驻扎，请先撤离所有部队后，再执行指令。",
       [](Refusing& its) { return its.realm.army("A1", its.clerk), its.refusalOf(CityRevoke{its.capital}); }},
  });
}

TEST(Refusals, ARulerIsBoundByHisHouseAndHisPalace) {
  expectAll({
      {"陛下不在本城。",
       [](Refusing& its) {
         return its.ruler.Position(its.second->ID), its.refusalOf(LeaderMarry{its.capital, its.maiden});
       }},
      {"陛下不宜婚娶。",
       [](Refusing& its) {
         return its.ruler.edit().Sex = "女", its.refusalOf(LeaderMarry{its.capital, its.maiden});
       }},
      {"后宫已满。",
       [](Refusing& its) {
         for (int wives = 1; wives < 12; ++wives)
           addCouple(its.ruler, its.realm.officer("W" + std::to_string(wives), its.capital, R"({"Sex": "女"})"));
         return its.refusalOf(LeaderMarry{its.capital, its.maiden});
       }},
      {"陛下仍在部队中任职，不能进行退位让贤的操作。",
       [](Refusing& its) {
         its.realm.army("A1", its.ruler);
         return its.refusalOf(LeaderRetire{its.capital, its.son});
       }},
      {"此人不能继位。",
       [](Refusing& its) {
         return its.refusalOf(LeaderRetire{its.capital, its.rival});
       }},
      {"这是我方唯一的皇宫，不可拆除。",
       [](Refusing& its) {
         return its.refusalOf(PalaceDemolition{its.realm.facility("P1", its.second, placeLook::palace)});
       }},
      {"参加殿试的进士及四科总人数不足百人。",
       [](Refusing& its) {
         return its.refusalOf(PalaceExamination{its.realm.facility("P1", its.capital, placeLook::examinationHall)});
       }},
  });
}

}  // namespace
