#pragma once
#include "store/records.hpp"

// The charts of ocean routes that a faction holds, faction->extra.ocean_block.

// The player, who has just taken this city, finds one chart that is kept there and that he lacks.
void addOceanCity(Influence faction, City city);
