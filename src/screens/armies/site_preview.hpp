#pragma once
#include "stage/node.hpp"
#include "store/records.hpp"

// Shows at the end of a drawn route what the team would raise there: faint on red where the ground will not do.
// The cells around it that would do are green.
void previewSite(stage::Node& end, Army team);
