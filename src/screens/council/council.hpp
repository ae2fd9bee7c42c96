#pragma once
// The ruler among his own officials.
#include <functional>
#include <vector>

#include "store/records.hpp"
#include "toolkit/global/played_game.hpp"

// The caller has asked whyNoMeeting, and drawn the attendees. `closed` runs exactly once, however it closes.
void openInfluenceMeeting(City city, std::vector<Hero> attendees, PlayedGame game, std::function<void()> closed = {});
void openInfluenceSacrifice(PlayedGame game);
