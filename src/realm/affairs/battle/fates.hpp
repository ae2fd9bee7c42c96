#pragma once
#include "realm/affairs/battle/spoils.hpp"

// What becomes of the officers of the beaten: each goes over, flees, is taken, or leaves all service.
// Those of the player's who have fled are listed for his judgement.

// A destroyed army's, when both sides have a faction. It is left without officers and without captives.
void settleOfficers(Army beaten, const Victor& victor);
// Those of a city that is about to change hands.
void settleOfficials(City fallen, const std::vector<Hero>& officials, const Victor& victor);
