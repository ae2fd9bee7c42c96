#pragma once
// The figure that floats up over an army, a city or a duellist: red for a loss, green for a gain, never with a sign.
#include "stage/node.hpp"

enum class Blood { loss, gain };

// It rises from 50 to 100 units above the origin of `holder`, which must be on the stage, and then removes itself.
void floatNumber(stage::Node& holder, double amount, Blood kind);
