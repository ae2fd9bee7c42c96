#pragma once
// The forms of the palace window.
#include "realm/affairs/court/halls.hpp"
#include "toolkit/global/played_game.hpp"

void openHallExtension(City palace, Hall hall, PlayedGame game);
void openHallStudy(City palace, Hall hall, PlayedGame game);
void openCourtAppointment(City palace, PlayedGame game);
void openCourtRelocation(City palace, PlayedGame game);
void openMineSupervision(City palace, PlayedGame game);
void openVolunteerCall(City palace, PlayedGame game);
