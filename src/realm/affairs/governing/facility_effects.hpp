#pragma once
// What the player's facilities on the map do for those in them and for the land around.
#include "store/records.hpp"

// Every month: schools, drill grounds and towers train the officers there, an infirmary nurses them, and a pontoon
// bridge is kept up.
void refreshCityEffect2N4Month(City facility);
// Every season: the culture of his main cities nearby and in its sub-region rises.
void refreshCityEffect2N4Season(City facility);
