#pragma once
// A faction's people; without a faction, the realm's.
#include "store/records.hpp"

void openInfluenceHero(Influence faction);
/// The people in one place.
void openCityHero(City city);
