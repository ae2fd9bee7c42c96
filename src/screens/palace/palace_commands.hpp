#pragma once
// The forms of the palace window.
#include "realm/court/halls.hpp"

void openHallExtension(City palace, Hall hall);
void openHallStudy(City palace, Hall hall);
void openCourtAppointment(City palace);
void openCourtRelocation(City palace);
void openMineSupervision(City palace);
void openVolunteerCall(City palace);
