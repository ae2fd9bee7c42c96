#pragma once
#include "store/records.hpp"

// What an army does by itself at the end of a round.

// It takes up its pursuit, attack, march or patrol again; one of the computer that has nothing to do turns back.
// The army may be gone afterwards.
void refreshAction(Army army);
// Whether one of its three targets still exists.
bool hasTarget(Army army);
// Not when others of its faction have taken its target already.
bool isOnAttack(Army army);
// What it is about, in a few words: "进攻宛", "待命".
std::string describeErrand(Army army);

// Its lieutenant and its counsellor grow a step more like their leader.
void setFriendlyMatchLeader(Army army);
// An army of the computer challenges the player's army that it attacks, when its officers are far the better.
void setBattleSolo2AI(Army army);
// Explorers who search near a harm site report it.
void refreshExploreOutside(Army army);
