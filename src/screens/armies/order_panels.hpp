#pragma once
// The orders that each kind of army takes in the field.
#include "store/records.hpp"

void openBattleArmyPanel(Army army);
void openCaravanPanel(Army army);
void openExplorerPanel(Army army);
void openTransportPanel(Army army);
void openBuildTeamPanel(Army army);
void openFixedModePanel(Army army);
