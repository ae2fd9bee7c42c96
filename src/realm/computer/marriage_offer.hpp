#pragma once
#include "store/records.hpp"

// Every season: an elder official who stands close to the player's ruler may offer his daughter to him or to his son.
void refreshGetWifebyOffical(Influence faction);
// The official's daughter comes into the game as the groom's wife, in that city. Nobody when one of the three is gone.
Hero getWifeByOffical(Hero official, Hero groom, City city);
