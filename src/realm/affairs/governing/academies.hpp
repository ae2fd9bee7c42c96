#pragma once
#include "store/records.hpp"

// What academies do with money and goods.

// Once a season: the player pays an academy to let the buildings of the cities it supports raise their culture.
void refreshCityVitalizeEducation(City academy);
// Every round: the academies use up books, paper and ink for their courses.
void refreshSpeciality2Learning(Influence faction);
