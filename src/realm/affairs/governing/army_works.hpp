#pragma once
// What the camps, farms and schools that armies have built do each month.
#include "store/records.hpp"

// The battle armies stationed at a training site gain experience.
void refreshTrainningArmyExperience(City site);
// By its look, a site drills armies and officials, teaches one official a skill, feeds its faction, or swells the
// reserves of its neighbours.
void refreshNewBuilding(City site);
