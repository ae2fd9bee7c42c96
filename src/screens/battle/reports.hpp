#pragma once
#include <functional>
#include <string>

#include "store/records.hpp"
#include "toolkit/global/played_game.hpp"

// What the player is told of the war after a turn. `closed` runs exactly once, however the window goes.

void openLostCities(const StoryInfo& story, std::string content, std::function<void()> closed);
// The player's faction is no more. However he closes the notice, the game ends.
void openDownfall(const StoryInfo& story, const std::string& faction);
void openArmyBadge(const StoryInfo& story, Army army, Id badge, std::function<void()> closed);
// What his armies have done in the last turn. It can be folded into a button on the map, and waits there when the fighting
// has decided nothing.
void reportBattles(PlayedGame game, std::function<void()> closed);
// Takes that button away.
void clearBattleResult();
