#pragma once
#include "realm/affairs/life/allegiance.hpp"
#include "realm/throne/orders/order.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/officer/kin.hpp"
#include "support/small_realm.hpp"

// A lord with two cities, a household, a prisoner and a neighbour: enough for every command of peace.
struct GovernedRealm {
  SmallRealm realm;
  StoryInfo& story = realm.story;
  const Influence han = realm.player("Z1", R"({"Money": 500000})");
  const Influence chu = realm.faction("Z2");
  const City capital =
      realm.city("C001", han, R"({"AreaID": "A101", "DefaultLeaderIcon": {"money": 500000, "food": 900000}})");
  const City second = realm.city("C2", han);
  const City foreign = realm.city("C3", chu);
  const Hero ruler = realm.ruler("H1", capital);
  const Hero governor = realm.officer("H2", capital);
  const Hero clerk = realm.officer("H3", capital, R"({"Knowledge": 100, "Honor": 60})");
  const Hero remote = realm.officer("H4", second);
  const Hero maiden = realm.officer("H5", capital, R"({"FamilyName": "吕", "Sex": "女"})");
  const Hero wife = realm.officer("H6", capital, R"({"Sex": "女"})");
  const Hero son = realm.officer("H7", capital, R"({"Control": 20})");
  const Hero rival = realm.ruler("H8", foreign);
  const Hero captive = realm.officer("H9", foreign);

  GovernedRealm() {
    capital.LeaderID(governor->ID);
    addCouple(ruler, wife);
    son.father(ruler->ID);
    bePrisoner(captive, han->ID, capital->ID);
  }

  Id stock(const char* good, double count) const {
    setCitySpeciality2Name(capital, Id(good), count);
    return Id(good);
  }
};
