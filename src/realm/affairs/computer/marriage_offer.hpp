#pragma once
#include "store/records.hpp"

// Every season: an elder official who stands close to the player's ruler may offer his daughter to him or to his son.
void refreshGetWifebyOffical(Influence faction);
