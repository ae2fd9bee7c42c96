#pragma once
#include "store/records.hpp"

// What an army does by itself at the end of a round.

// It takes up its pursuit, attack, march or patrol again; one of the computer that has nothing to do turns back.
// The army may be gone afterwards.
void refreshAction(Army army);
// Its lieutenant and its counsellor grow a step more like their leader.
void setFriendlyMatchLeader(Army army);
// An army of the computer challenges the player's army that it attacks, when its officers are far the better.
void setBattleSolo2AI(Army army);
// Explorers who search near a harm site report it.
void refreshExploreOutside(Army army);
