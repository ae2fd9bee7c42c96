#pragma once
#include <vector>

#include "store/records.hpp"

enum class Jobs { all, governors, armyOfficers };
// The IDs of the faction's officers who hold a post, each once: the governors, then the officers of its armies.
std::vector<Id> getJob2Hero(Influence faction, Jobs jobs = Jobs::all);
// Whether he is one of them.
bool holdsPost(Hero hero);
// The faction's officers who are in no prison and hold no post; the ruler may be one.
std::vector<Hero> getIdleOfficers(Influence faction);
