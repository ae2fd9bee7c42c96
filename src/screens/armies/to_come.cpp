// Stand-ins: whoever writes one of these windows takes its line out.
#include "screens/armies/order_panels.hpp"
#include "screens/map/sheets/chosen_sheets.hpp"

void openBattleArmyPanel(Army army) { openArmySheet(army, "作战指令"); }
void openCaravanPanel(Army army) { openArmySheet(army, "商队指令"); }
void openExplorerPanel(Army army) { openArmySheet(army, "探索指令"); }
void openTransportPanel(Army army) { openArmySheet(army, "运输指令"); }
void openBuildTeamPanel(Army army) { openArmySheet(army, "营建指令"); }
void openFixedModePanel(Army army) { openArmySheet(army, "部队指令"); }
