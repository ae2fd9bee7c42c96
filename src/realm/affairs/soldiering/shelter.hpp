#pragma once
#include "store/records.hpp"

// Where men and people end up who have lost their place or their goal. Nobody vanishes on the way.

// Whether troops can get in and out: it is neither besieged nor under the eyes of a foreign stronghold.
bool isOpenToArmies(City city);

// Men become people of the place, as far as it has room; returns those for whom it has none.
double settlePeople(City city, double men);
// The same, but those for whom a small place has no room walk on to the nearest cities.
void settleAround(City refuge, double men);

// Soldiers who are in no army.
struct Troops {
  double garrison = 0, reserves = 0, wounded = 0;
  double all() const { return garrison + reserves + wounded; }
};
Troops getTroops(City city);
// They serve on in the city. Those for whom it has no room become people.
void quarter(City city, Troops troops);

// Takes in a faction's soldiers who were sent from `home` to `goal`, and says where: at their goal, while it is open to
// them; else in the faction's nearest other main city; or at home, when the goal is no more. Nowhere means that the
// faction has no place for them: they are soldiers no longer, and settle where they are.
City receiveTroops(StoryInfo& story, Id faction, Troops troops, City goal, City home);
