#pragma once
// The council's measures for the fields.
#include "realm/throne/council/measure.hpp"

// New fields in all places of whole sub-regions.
CouncilMeasure draftReclamation(Influence faction);
// Public fields go to tenants for a year, whose rent comes at its end; to the rich for ever; under hired men for a year.
CouncilMeasure draftFieldLease(Influence faction);
CouncilMeasure draftFieldSale(Influence faction);
CouncilMeasure draftHiredFarmers(Influence faction);
// Vagrants are registered in cities with much land and few people.
CouncilMeasure draftVagrantCensus(Influence faction);
