#pragma once
// Dealings with other factions, begun in a city.
#include "store/records.hpp"
#include "toolkit/global/played_game.hpp"

void openSetInfluenceLeague(City city, PlayedGame game);
void openInfluenceFriendly(City city, PlayedGame game);
void openSendMessenger2Influence(City city, PlayedGame game);
void openInfluenceMarry(City city, PlayedGame game);
void openInfluenceAttached(City city, PlayedGame game);
void openInfluenceFight(City city, PlayedGame game);
void openInfluenceSurrender(City city, PlayedGame game);
// The caller has asked whyNoFief.
void openNewInfluenceAttached(City city, PlayedGame game);

// The same, with that lord chosen.
void openLeagueWith(Influence lord, City city, PlayedGame game);
void openGiftTo(Influence lord, City city, PlayedGame game);
void openEnvoyTo(Influence lord, City city, PlayedGame game);
void openServiceUnder(Influence master, City city, PlayedGame game);
