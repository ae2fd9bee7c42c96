#pragma once
#include <vector>

#include "store/records.hpp"

// Great attacks under new commanders. Their men come out of no garrison, and nobody is told: both are the caller's.

// So many men in up to so many picked armies set out along the route.
void sendAllArmy2AttackCity(City city, double men, City target, const Route& route, int mostArmies = 5);
// The same in fewer and larger armies, for an invasion that was long prepared.
void sendAllArmy2AttackCity2(City city, double men, City target, const Route& route);

// Each of these hostile neighbours puts an army before the gates of a main city, five at most, and two or three times
// its defenders in all.
void setBesiegeToCity(City city, const std::vector<City>& hostileNeighbours);
// The given factions do that to up to four of the player's cities, those that border on them most.
void setInfluenceBesiege(Influence player, const std::vector<Id>& hostileFactions);
