#pragma once
// The council's measures for production and grain.
#include "realm/throne/council/measure.hpp"

// The governors of whole sub-regions are put in high spirits.
CouncilMeasure draftProductionBoost(Influence faction);

// A city learns to make a good of that style from what it makes already. Which good, is drawn with the draft.
std::span<const Id> getResearchStyles();
CouncilMeasure draftResearch(Influence faction, Id style);

// Grain is borrowed from the ten fullest granaries. One levy runs at a time.
CouncilMeasure draftGrainLevy(Influence faction);
// Whether to pay off the running levy; "" when there is none. Paying takes no point of the agenda.
std::string getLevyQuestion(Influence faction);
std::string settleGrainLevy(Influence faction);

// Canals raise the soil of cities with a little water near them.
std::string whyNoIrrigation(Influence faction);
CouncilMeasure draftIrrigation(Influence faction);
