#pragma once
// The ruler before the emperor.
#include "screens/map/played_game.hpp"
#include "store/records.hpp"

// The caller has asked whyNoAudience.
void openInfluenceMeeting2KingReady(City city, PlayedGame game);
