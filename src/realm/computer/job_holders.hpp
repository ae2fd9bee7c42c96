#pragma once
#include <vector>

#include "store/records.hpp"

enum class Jobs { all, governors, armyOfficers };
// The IDs of the faction's officers who hold a post, each once: the governors, then the officers of its armies.
std::vector<Id> getJob2Hero(Influence faction, Jobs jobs = Jobs::all);
