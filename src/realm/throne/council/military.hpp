#pragma once
// The council's measures for the armies.
#include "realm/throne/council/measure.hpp"

// Armies under strength fill their ranks from the city that they lie in, to its harm.
CouncilMeasure draftSelfSupply(Influence faction);

// In each army the best officer teaches the comrade who is closest to him.
CouncilMeasure draftTacticsLessons(Influence faction);
CouncilMeasure draftFormationLessons(Influence faction);
CouncilMeasure draftNavalLessons(Influence faction);
