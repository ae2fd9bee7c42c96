#pragma once
// Whom a command can be given to.
#include <functional>

#include "realm/officer/attributes.hpp"

// The city's officials who have had no task this round and serve in no army; never the ruler.
std::vector<Hero> getUnusedOfficials(City city);
// Those of them who govern no city.
std::vector<Hero> getIdleOfficials(City city);
// The idle ones and the governor, even when he is the ruler, while he has had no task.
std::vector<Hero> getGovernorAndIdle(City city);

// He has had his task for this round.
void markUsed(Hero hero);
void markUsed(const std::vector<Hero>& heroes);

// The best first; equals keep their order.
std::vector<Hero> fittestFirst(const std::vector<Hero>& heroes, const std::function<double(Hero)>& fitness);
std::vector<Hero> fittestFirst(const std::vector<Hero>& heroes, Attribute attribute);
// For a task that anybody does equally well.
std::vector<Hero> leastAbleFirst(const std::vector<Hero>& heroes);
