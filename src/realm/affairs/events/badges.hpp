#pragma once
#include "store/records.hpp"

// Every turn, in each faction, one army that has been in the field for a year may earn a badge for its record.
void doArmyBadge(StoryInfo& story);
