#pragma once
#include "store/records.hpp"

// An officer wages a war of trade against another faction. Every month's act makes it more dependent on his own, and
// less able to bear that. A policy ends when he dies or changes sides, or the target is gone.

double getTradeWarTalent(Hero officer);

// He buys up what the target needs.
struct BuyingPolicy {
  enum Type { food, ore, weapons };
  Id influence, hero, target_influence;
  int type = -1;
  std::optional<double> days, money;  // how long it was to last, and the sum committed
  static void fields(Fields& f);
};
// What the first month will take from the target: food, taxes, or percent of its garrisons.
double getFirstYield(Influence buyer, Influence target, Hero officer, const BuyingPolicy& policy);
void refreshInfluencePolicy2Buy(Action action);

// He floods its markets, for as long as every one of the goods is in stock.
struct DumpingPolicy : Extra {
  enum Type { food, rawMaterials, luxuries, weapons };
  Id influence, hero, target_influence;
  int type = -1;
  std::vector<Id> speciality;
  Mark rounds;  // for which it has gone on
  static void fields(Fields& f);
};
// What a month takes of each good.
double getDumpedPieces(Influence target, DumpingPolicy::Type type);
void refreshInfluencePolicy2Sell(Action action);
