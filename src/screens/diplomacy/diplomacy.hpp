#pragma once
// Dealings with other factions, begun in a city.
#include "realm/throne/diplomacy/treaties.hpp"
#include "screens/map/played_game.hpp"
#include "store/records.hpp"

void openSetInfluenceLeague(City city, PlayedGame game);
void openLeague(LeagueOverture suggested, PlayedGame game);  // the same, with that lord and for that long
void openInfluenceFriendly(City city, PlayedGame game);
void openGoodwill(City city, Influence lord, PlayedGame game);  // the same, for that lord
void openSendMessenger2Influence(City city, PlayedGame game);
void openInfluenceMarry(City city, PlayedGame game);
void openInfluenceAttached(City city, PlayedGame game);
void openSubmission(City city, Influence master, PlayedGame game);  // the same, ready to serve that master
void openInfluenceFight(City city, PlayedGame game);
void openInfluenceSurrender(City city, PlayedGame game);
// The caller has asked whyNoFief.
void openNewInfluenceAttached(City city, PlayedGame game);
