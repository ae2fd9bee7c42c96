#pragma once
#include <vector>

#include "store/records.hpp"

// An officer in a city sets his wits against an army in the field.

// Below 0 he outwits it.
double getChaosOdds(Hero planner, Army army);
// Who of these outwits it by most; nobody when none does.
Hero findPlotter(const std::vector<Hero>& officers, Army army);
// For how many days he would throw it into chaos; at 0 or below its officers decide.
double getChaosDays(Hero planner, Army army);
// The days that his plot needs to reach it.
double getPlotDays(City city, Army army);
// It costs him the round, and he learns by it.
void gainFromPlot(Hero planner);
