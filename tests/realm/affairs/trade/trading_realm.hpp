#pragma once
#include "realm/throne/orders/order.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/news.hpp"
#include "support/two_realms.hpp"

// A lord with a capital that makes silk, a second city that has none, and a neighbour.
class TradingRealm : public TwoRealms {
 public:
  TradingRealm() {
    han.edit().Money = 500000;
    for (City city : {capital, second, foreign}) {
      city.People(40000);
      city.ArmyCount(5000);
      city.edit().LevelID = "L3"_id;
      city.edit().extra.money = 1000000;
      setValues(city, 400, 400);
    }
    setCitySpeciality2Name(capital, silk, 1000);
    capital.edit().extra.business_speciality = {silk};
  }

  void goToMonth(int month) { story.config->GameRound = 200 * roundsPerYear + month * roundsPerMonth; }

  const City capital = place("C1", han), second = city("C2", han), foreign = city("C3", chu);
  const Hero lord = ruler("H1", capital);
  const Hero merchant = officer("H2", capital, R"({"Knowledge": 100, "Honor": 64})");
  const Id silk = good("丝绸", "S2"_id, 100, 200, 120);
};
