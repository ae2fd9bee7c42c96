#pragma once
#include "store/records.hpp"

// Every month: one prisoner who outclasses his keeper may break out of a main city, and goes home.
void refreshPrisonerEscape(City city);
