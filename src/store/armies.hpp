#pragma once
#include <initializer_list>
#include <optional>

#include "store/story.hpp"

// The rows of armies, and what the reference tables say of troops.

std::vector<Army> getAllArmy2Type(const StoryInfo& story, std::initializer_list<Id> types);

// Those outside the cities within that distance, in table order; also those that are on a trip out of sight. With a
// faction, all but its own: in a realm of one lord hardly any are left.
std::vector<Army> getArmiesNear(const StoryInfo& story, MapPoint point, double radius, std::optional<Id> except = {});

// The skills that belong to a kind of troops.
std::vector<Id> getSkill2ArmyStyle(const StoryInfo& story, Id style);

// The famous skill that is bound to a kind of troops; null when there is none.
const FamousSkillRow* getFamousSkill2ArmyStyle(const StoryInfo& story, Id style);
