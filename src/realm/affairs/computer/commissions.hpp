#pragma once
#include "store/records.hpp"

// Posts and offices go to the ablest.

void appointCounsellor(Influence faction, Hero hero);
// Monthly, for the computer: the cleverest officer becomes counsellor, and the offices of its rank are dealt anew.
void refreshInfluenceCounsellor(Influence faction);
void refreshInfluenceOfficalCommission(Influence faction);
// When the player has risen in rank: the offices now open are dealt among those who hold one already.
void refreshInfluenceOfficalCommission2Player(Influence faction);
