#pragma once
#include "store/records.hpp"

// How officers enter and leave the game. One who is not stored yet is a row of the caller's, and every rule works on it:
//   HeroRow row = newHeroRow(story);
//   addSkill(Hero(&row), heroSkill::charge);
//   const Hero stored = addHero(row);

HeroRow newHeroRow(StoryInfo& story);
// Stores such a row, under a new ID unless it has a free one.
// A temporary commander's ID begins with "TP".
Hero addHero(HeroRow row, bool temporary = false);
// Forgets one who is dead, hidden and without kin; anybody else stays.
void deleteHero(Hero hero);
