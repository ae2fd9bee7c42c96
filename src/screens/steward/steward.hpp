#pragma once
// Those who govern for the player, and how he comes by more of them.
#include "screens/orders/refresh.hpp"
#include "store/records.hpp"

// The counsellor: his advice, what he sees to by himself, and what he reports.
void openCounsellorSugestion(Influence faction);
// The eleven ministers of the city's faction and their commands.
void openInfluenceAssistant(City city, Refresh refresh = {});
void openMinisters(Influence faction, Refresh refresh = {});
// The year's recommendation round.
void openSelectHero2Influence(City city, Refresh refresh = {});
