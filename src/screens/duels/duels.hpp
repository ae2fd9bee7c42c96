#pragma once
#include <functional>

#include "realm/officer/duellist.hpp"

// Each calls back exactly once, also when no duel is possible.

/// The officers of two armies fight it out.
void setBattleSolo(Army attacker, Army target, bool isPlayersChallenge, std::function<void()> done = {});
/// The player's army challenges the officers of a city.
void setBattleSolo(Army attacker, City target, std::function<void()> done = {});
/// One against one; the outcome is that of `hero`.
void setBattleSolo2(Hero hero, Hero foe, double morale, double foesMorale, int scene,
                    std::function<void(DuelOutcome)> done);

/// The year's tournament; the council has asked whether it was held already.
void openInfluenceCombatTrial(Influence faction);
