#pragma once
// Caravans are loaded and sent off. How they unload: unloading.hpp.
#include "store/records.hpp"

// What a caravan takes along, by the stock that it comes from.
struct Cargo {
  Stock produced, market;
  double value = 0;  // at buying prices

  Stock goods() const;
};
// The goods that the city can spare and the partner lacks, the cheapest lots first, as far as this leader can carry them.
Cargo planCargo(City city, City partner, Hero leader);
// The value below which no caravan leaves this place.
double getLeastCargoValue(City city);
// Whether a caravan leaves the place with such a load.
bool isWorthTheWay(const Cargo& cargo, City city);
// How many caravans it may send off in a round.
double getCaravansPerRound(City city);
// The days of a quick trip.
double getQuickTripDays(Hero leader, City from, City to);
// The other of the caravan's two cities; none when this is neither.
City getPartner(Army caravan, City city);

// Every round: the player's main city sends off some of the caravans that wait in it. Once a month he hears why others
// cannot leave.
void refreshBusinessTeam(City city);
