#pragma once
#include <functional>

#include "realm/affairs/duels/series.hpp"

// Each calls back exactly once, also when no duel is possible or a window is closed from outside; only not when the
// game has ended meanwhile.

// The officers of two armies fight it out.
void setBattleSolo(Army attacker, Army target, bool isPlayersChallenge, std::function<void()> done = {});
// The player's army challenges the officers of a city.
void setBattleSolo(Army attacker, City target, std::function<void()> done = {});
// One against one; the outcome is that of `hero`.
void setBattleSolo2(Hero hero, Hero foe, double morale, double foesMorale, int scene,
                    std::function<void(DuelOutcome)> done);

// The bouts alone, of sides that are settled. What comes of them is the caller's to apply.
void openDuel(DuelSeries series, std::function<void(const DuelSeries&)> ended);

// 比武大会, or the word that there are too few for it. Whether this year's has been held is the caller's to ask.
void openInfluenceCombatTrial(Influence faction, std::function<void()> closed = {});
