#pragma once
#include <optional>
#include <string>
#include <vector>

#include "store/records.hpp"

// Families in the wide sense: a head and those who have joined him. The head need not be a member of his own.

// The family that he heads; Id() when none.
Id isLeader2Family(Hero hero);
// The head and the name of the family that he belongs to.
Hero getLeader2Family(Hero hero);
std::string getName2Family(Hero hero);
// The members of the family that he heads: all, or those of one faction.
std::vector<Hero> getHero2Family(Hero head, std::optional<Id> faction = {});

// He joins the family of a living head, which is founded if need be. Only by force does he leave another for it.
void joinFamily(Hero hero, Id head, bool force = false);
// Dissolves the family that he heads.
void clearHeroFamily(Hero head);
// He leaves a family whose head is dead or gone.
void refreshHeroFamily(Hero hero);
