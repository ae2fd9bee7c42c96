/*
 * Fixes the signatures by which these steps of city rule are called, one city at a time. Their
 * bodies are empty, so a call leaves the city as it was and their order has no effect.
 * getNongGengZhiTao alone returns something, and that is false for every city.
 */
#pragma once
#include "store/records.hpp"

// Governors, facilities and works: processes that are called in their place and do nothing yet.

void cityDevelopmentAction(City city);
void cityDevelopmentAction2(City city);
void cityDevelopmentAction3(City city);
void refreshCityDevelopment(City city);
void setCityEvent(City city);
void refreshInfluenceAssistantEffect(City city);
void recoverHurtSoldier(City city);
void refreshAttachedEffect(City city);
void refreshCityEarth(City city);
void updateLeaderCredit(City city);
void refreshCityDebitAndCredit(City city);
void setCityCoin2AreaCity1(City city);
void setEmployHeroAI(City city);
void refreshCityLeader(City city);
void refreshPrisonerEscape(City city);
void refreshNewBuilding(City city);
void refreshTrainningArmyExperience(City city);
void refreshAutoSoldier2N110(City city);
void updateNormalSoldier(City city);
void updateLearningHero(City city);
void refreshMoney2AncestralHall(City city);
void refreshCityEffect2N4Month(City city);
void refreshCityEffect2N4Season(City city);
bool getNongGengZhiTao(City city);
