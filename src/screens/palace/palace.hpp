#pragma once
// The halls that need a sovereign.
#include "store/records.hpp"

void openPalace(City place);
void openExaminationHall(City place);
