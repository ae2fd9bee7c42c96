#pragma once
#include "store/records.hpp"

// The officers in a city, in the order of their table. The unborn are never among them.

// Everyone here; a list or a faction that is given narrows it.
std::vector<Hero> getCityHero(City city, const std::vector<Id>& identities = {}, const std::vector<Id>& healths = {},
                              Id faction = {});
// Its officials: the grown, living and known officers of its own faction, its ruler and his wives among them.
std::vector<Hero> getCityHero2Offical(City city);
// How many they are, and how many of them have no task.
struct Officials {
  int all = 0, idle = 0;
};
Officials countOfficials(City city);
// Those of them who serve: for errands, and for what makes one man another's.
std::vector<Hero> getServants(City city);
// The officers of its faction here who have the skill, but for the ruler's wives.
std::vector<Hero> getCityHero2OfficalBySkill(City city, Id skill);
// Free commoners; prisoners; deposed emperors.
std::vector<Hero> getCityHero2Simple(City city);
std::vector<Hero> getCityHero2Prisoner(City city);
std::vector<Hero> getCityHero2King(City city);

// The average age of its officials, 0 without any; how many cultures they come from.
double getCityHeroAge2Avg(City city);
double getCityHeroCount2Culture(City city);

// The best of its officials, or of everyone here when it has no faction; the first wins a tie.
Hero getMaxControlHero(City city);
Hero getMaxPowerHero(City city);
Hero getMaxTotalHero(City city);

// 1.1 under a governor whose home is this city or lies in its sub-region, else 1.
double getNativeFactor(City city);

// Who holds the posts of an academy or a great work, while he is here and serves its faction.
Hero LearningDoctor(City academy);
Hero LearningMaster(City academy);
Hero LearningSupervise(City academy);
Hero LearningOfficer(City academy);
Hero EngineeringManager(City city);
