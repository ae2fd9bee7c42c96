#pragma once
// Dealings with other factions, begun in a city.
#include "store/records.hpp"
#include "toolkit/global/played_game.hpp"

void openSetInfluenceLeague(City city, PlayedGame game);
void openInfluenceFriendly(City city, PlayedGame game);
void openSendMessenger2Influence(City city, PlayedGame game);
void openInfluenceMarry(City city, PlayedGame game);
void openInfluenceAttached(City city, PlayedGame game);
void openVassalageOffer(City city, PlayedGame game);  // the same, at the offer to serve another
void openInfluenceFight(City city, PlayedGame game);
void openInfluenceSurrender(City city, PlayedGame game);
// The caller has asked whyNoFief.
void openNewInfluenceAttached(City city, PlayedGame game);
