#pragma once
#include "stage/node.hpp"

// Offers to save what that window shows as a picture. `closed` runs exactly once.
void openShare(stage::Node& shown, std::function<void()> closed);
