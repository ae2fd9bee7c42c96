#pragma once
#include "builder/land/cells.hpp"
#include "builder/tables/tables.hpp"

namespace builder {

// Places and armies stand where one can walk and leave each other room, ports touch the water, all places can be reached,
// and neighbours have a stored route.
void checkPlacesOnLand(const Tables&, const Matrix&, Faults&);
// A ship line leads from its harbour past all its ports and back, day by day and on the water.
void checkShipLines(const Tables&, const Matrix&, Faults&);
// checks/passes.txt: the way round a pass in enemy hands is at least twice as long.
void checkPasses(const Content&, const Tables&, const Matrix&, Faults&);

}  // namespace builder
