#pragma once
#include "store/records.hpp"

// Money that inspectors and investors spend on a place raises its values of government.

// Which values it raises.
enum class GrantScope { nothing, walls, wallsAndTrade, wallsAndEconomy, everything };

struct Grant {
  Influence payer;  // the less famous, the more his money does
  Hero steward;     // his attributes do the work; without one, luck does a little
  double money = 0;
  GrantScope scope = GrantScope::everything;
  double inertia = 70;  // divides the effect
};

// What can be done for a place of its owner's depends on what the place is.
Grant fitGrant(City place, Hero steward, double money);

// What a grant will add to each value that it raises, at the worst and at the best of luck.
struct GrantGain {
  CityValue value;
  double least, most;
};
std::vector<GrantGain> expectGrant(City place, const Grant& grant);
// Says what the place has gained: "城防值+3，商业值+2". It moves no money.
std::string applyGrant(City place, const Grant& grant);
// The same with the grant that fits the place.
std::string doCityConstruction(City place, Hero steward, double money);
// Whether no grant could raise anything there.
bool isFullyDeveloped(City place);
