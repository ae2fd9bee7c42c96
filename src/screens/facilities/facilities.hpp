#pragma once
// The windows of what build teams raise on the map.
#include "toolkit/global/played_game.hpp"

constexpr int helpOnFacilities = 14;

void openFacility(City place, PlayedGame game);
void openHeadquarters(City place, PlayedGame game);
void openCamp(City place, PlayedGame game);
void openArrowTower(City place, PlayedGame game);
void openFort(City place, PlayedGame game);
void openCourierHouse(City place, PlayedGame game);
