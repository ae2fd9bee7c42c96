#pragma once
// The windows of the places that are no cities.
#include "store/records.hpp"

void openTown(City place);
void openLandmark(City place);
void openMine(City place);
void openAcademy(City place);
void openBuilding(City place);
void openPass(City place);
void openPostStation(City place);
