#pragma once
// The ruler before the emperor.
#include "screens/orders/refresh.hpp"
#include "store/records.hpp"

// The caller has asked whyNoAudience.
void openInfluenceMeeting2KingReady(City city, Refresh refresh = {});
