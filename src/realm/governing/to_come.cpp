// Whoever builds one of these gives it a header of its own, and takes it out of these two files.
#include "realm/governing/to_come.hpp"

void cityDevelopmentAction(City) {}
void cityDevelopmentAction2(City) {}
void cityDevelopmentAction3(City) {}
void refreshCityDevelopment(City) {}
void setCityEvent(City) {}
void refreshInfluenceAssistantEffect(City) {}
void recoverHurtSoldier(City) {}
void refreshAttachedEffect(City) {}
void refreshCityEarth(City) {}
void updateLeaderCredit(City) {}
void refreshCityDebitAndCredit(City) {}
void setCityCoin2AreaCity1(City) {}
void setEmployHeroAI(City) {}
void refreshCityLeader(City) {}
void refreshPrisonerEscape(City) {}
void refreshNewBuilding(City) {}
void refreshTrainningArmyExperience(City) {}
void refreshAutoSoldier2N110(City) {}
void updateNormalSoldier(City) {}
void updateLearningHero(City) {}
void refreshMoney2AncestralHall(City) {}
void refreshCityEffect2N4Month(City) {}
void refreshCityEffect2N4Season(City) {}
bool getNongGengZhiTao(City) { return {}; }
