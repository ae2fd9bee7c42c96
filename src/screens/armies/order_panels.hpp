#pragma once
// The orders that each kind of army takes in the field.
#include "toolkit/global/played_game.hpp"

void openBattleArmyPanel(Army army, PlayedGame game);
void openCaravanPanel(Army army, PlayedGame game);
void openExplorerPanel(Army army, PlayedGame game);
void openTransportPanel(Army army, PlayedGame game);
void openBuildTeamPanel(Army army, PlayedGame game);
void openFixedModePanel(Army army, PlayedGame game);
