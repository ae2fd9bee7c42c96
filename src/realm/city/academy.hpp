#pragma once
#include <string_view>

#include "store/records.hpp"

// What academies teach and need.

// The three families of skills.
extern const std::vector<Id> HERO_SKILL_BATTLE, HERO_SKILL_INTELLIGENCE, HERO_SKILL_MANAGE;

// The seven groups of supplies, each with the goods that can stand for it.
const Map<std::vector<Id>>& DATA_LEARNING();

// Once a season: the player pays an academy to let the buildings of the cities it supports raise their culture.
void refreshCityVitalizeEducation(City academy);
