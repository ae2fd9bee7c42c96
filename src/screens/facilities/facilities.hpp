#pragma once
// The windows of what build teams raise on the map.
#include "store/records.hpp"

constexpr int helpOnFacilities = 14;

void openFacility(City place);
void openHeadquarters(City place);
void openCamp(City place);
void openArrowTower(City place);
void openFort(City place);
void openCourierHouse(City place);
