#pragma once
#include "store/records.hpp"

// Monthly: a great foreign lord of the computer may massacre or plunder a city of his whose people are not his own, and
// leave the ruin to nobody. Says whether he did.
bool refreshInfluenceRevoke(Influence faction);
