#pragma once
// The windows of the places that are no cities.
#include "toolkit/global/played_game.hpp"

void openTown(City place, PlayedGame game);
void openLandmark(City place, PlayedGame game);
void openMine(City place, PlayedGame game);
void openAcademy(City place, PlayedGame game);
void openBuilding(City place, PlayedGame game);
void openPass(City place, PlayedGame game);
void openPostStation(City place, PlayedGame game);
