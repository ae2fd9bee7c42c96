#pragma once
// The ruler among his own officials.
#include <vector>

#include "screens/orders/refresh.hpp"
#include "store/records.hpp"

// The caller has asked whyNoMeeting, and drawn the attendees. `refresh` runs exactly once, as it closes.
void openInfluenceMeeting(City city, std::vector<Hero> attendees, Refresh refresh = {});
void openInfluenceSacrifice(Influence faction, Refresh refresh = {});
