#pragma once
#include "store/records.hpp"

// The favour between an officer and his ruler. While it lasts it raises all four attributes.

double getHeroGoodOpinion(Hero hero);
// Adds the change. One who stands very high joins his ruler's family, for good.
void setHeroGoodOpinion(Hero hero, double change);
