#pragma once
#include "store/records.hpp"

// Monthly: the lord of one of the player's prisoners may offer to buy him back.
void takeBackPrisoner(Influence faction);
