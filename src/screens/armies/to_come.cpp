// Stand-ins: whoever writes one of these windows takes its line out.
#include "screens/to_come.hpp"

#include "screens/armies/order_panels.hpp"
#include "screens/armies/team_commands.hpp"
#include "screens/armies/war_commands.hpp"
#include "screens/map/sheets/chosen_sheets.hpp"

void openBattleArmyPanel(Army army) { openArmySheet(army, "作战指令"); }
void openCaravanPanel(Army army) { openArmySheet(army, "商队指令"); }
void openExplorerPanel(Army army) { openArmySheet(army, "探索指令"); }
void openTransportPanel(Army army) { openArmySheet(army, "运输指令"); }
void openBuildTeamPanel(Army army) { openArmySheet(army, "营建指令"); }
void openFixedModePanel(Army army) { openArmySheet(army, "部队指令"); }

void openCityArmy(City, std::function<void()>) { notYet("部队"); }
void openCityArmyGo(City, std::function<void()>) { notYet("出征"); }
void openForcedMarch(City, std::function<void()>) { notYet("急行军"); }
void openCityTraining(City, std::function<void()>) { notYet("练兵"); }
void openSendArmySoldier(City, std::function<void()>) { notYet("输送兵力"); }
void openArmyRescue(City, std::function<void()>) { notYet("救援增兵"); }
void openCitySoldierDismiss(City, std::function<void()>) { notYet("裁军"); }
void openEmergencyTreatment(City, std::function<void()>) { notYet("紧急治疗"); }
void openArmyEncourage(City, std::function<void()>) { notYet("鼓舞"); }
void openArmyDisturb(City, std::function<void()>) { notYet("扰乱"); }
void openArmyFakeOrder(City, std::function<void()>) { notYet("伪报"); }
void openHeroKill(City, std::function<void()>) { notYet("处决"); }
void openCityRevoke(City, std::function<void()>) { notYet("弃城"); }
void openArmy2Build(City, std::function<void()>) { notYet("营建"); }
void openNewPort(City, std::function<void()>) { notYet("新建港口"); }
void openNewPass(City, std::function<void()>) { notYet("新建关口"); }
void openInfluenceExplore(City, std::function<void()>) { notYet("探索队"); }
void openCityAction(City) { notYet("劫掠"); }
void openFrontierFortressMap(Influence, std::function<void()>) { notYet("长城"); }
