#pragma once
// The ruler before the emperor.
#include "store/records.hpp"
#include "toolkit/global/played_game.hpp"

// The caller has asked whyNoAudience.
void openInfluenceMeeting2KingReady(City city, PlayedGame game);
