#pragma once
// Buildings to choose from, each close up with what it brings and takes.
#include "store/records.hpp"
#include "toolkit/global/played_game.hpp"

// All the sites of a city.
void openCitySites(City city, PlayedGame game);
// What may be built on one vacant plot.
void openEmptyPlot(City plot, PlayedGame game);

namespace stage {
class Holder;
}
// A kind of building on a sheet of silk, in place of what the holder held.
void putBuildingPicture(stage::Holder& holder, Id look);
