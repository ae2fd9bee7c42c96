#pragma once
#include <string>

#include "store/records.hpp"

// An officer's condition, a HeroStatus. It moves all four attributes while it lasts, and leaves no trace.

void setHeroStatus(Hero hero, Id status);
// The same, and the end of this round does not heal or change it.
void imposeHeroStatus(Hero hero, Id status);
// Normal or better.
bool isHealthy(Hero hero);
// He will not outlive the year, and is spared every task.
bool isDying(Hero hero);
// What the condition is called.
std::string getHeroStatus(Hero hero);
