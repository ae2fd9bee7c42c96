#pragma once
// Dealings with other factions, begun in a city.
#include "screens/orders/refresh.hpp"
#include "store/records.hpp"

void openSetInfluenceLeague(City city, Refresh refresh = {});
void openInfluenceFriendly(City city, Refresh refresh = {});
void openSendMessenger2Influence(City city, Refresh refresh = {});
void openInfluenceMarry(City city, Refresh refresh = {});
void openInfluenceAttached(City city, Refresh refresh = {});
void openInfluenceFight(City city, Refresh refresh = {});
void openInfluenceSurrender(City city, Refresh refresh = {});
// The caller has asked whyNoFief.
void openNewInfluenceAttached(City city, Refresh refresh = {});
