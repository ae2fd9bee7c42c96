#pragma once
// The council's measures for the young, the schools and the villages.
#include "realm/throne/council/measure.hpp"

// Orphans in its cities get what they like, and draw closer to the ruler.
std::string whyNoOrphanGifts(Influence faction);
CouncilMeasure draftOrphanGifts(Influence faction);

// A grant raises all values of its academies at once, and bars the next one for its term.
std::string whyNoAcademyFunds(Influence faction);
CouncilMeasure draftAcademyFunds(Influence faction);

// Ports, towns and villages get a farming facility; which one, is drawn with the draft.
CouncilMeasure draftVillageSchools(Influence faction);
