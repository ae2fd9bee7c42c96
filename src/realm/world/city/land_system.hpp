#pragma once
#include "store/records.hpp"

// Three of the land systems tax private fields or neglect public ones, so that a place without any would starve.
// Gives a place of the player's that has none yet the fields that his system needs: at the start, and when he wins it.
void fitLandToSystem(City place);
