#pragma once
// Whom a command can be given to.
#include <functional>

#include "realm/world/officer/attributes.hpp"

// Officials, the ruler among them, who stand in a place and serve in no army: of one place, or of a whole faction.
std::vector<Hero> getPlacedOfficials(City city);
std::vector<Hero> getPlacedOfficials(Influence faction);
// All officials of the city but the ruler.
std::vector<Hero> getSubjects(City city);
// The city's officials who have had no task this round, serve in no army and are not dying; never the ruler.
std::vector<Hero> getUnusedOfficials(City city);
// Those of them who govern no city.
std::vector<Hero> getIdleOfficials(City city);
// The idle ones and the governor, even when he is the ruler, while he can take a task.
std::vector<Hero> getGovernorAndIdle(City city);

// Why an official of a city is not idle, in a few words; "" when he is.
std::string whyNotIdle(Hero hero);
// Why a place has no idle official: there is none at all, or what they are about. "" when one is idle.
std::string whyNobodyIsIdle(City city);

// He has had his task for this round.
void markUsed(Hero hero);
void markUsed(const std::vector<Hero>& heroes);

// The best first; equals keep their order.
std::vector<Hero> fittestFirst(const std::vector<Hero>& heroes, const std::function<double(Hero)>& fitness);
std::vector<Hero> fittestFirst(const std::vector<Hero>& heroes, Attribute attribute);
// For a journey: those last whom the city would miss. Without ruler and counsellor there is no council, without its
// overseer its great work stands still, and a ruler's wives stay at his side.
bool isMissedWhenAway(Hero hero);
std::vector<Hero> sparedFirst(std::vector<Hero> heroes);
// For a task that anybody does equally well.
std::vector<Hero> leastAbleFirst(const std::vector<Hero>& heroes);
