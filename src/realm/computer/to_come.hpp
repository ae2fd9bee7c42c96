#pragma once
#include "store/records.hpp"

// The computer's decisions: processes that are called in their place and do nothing yet.

// Raises bandit armies against a city that so many men defend; whether any set out.
bool makeThief2City(City city, double defenders);
// The officer leaves the faction and founds his own in the city; whether he did.
bool doHeroMutiny(Influence faction, Hero rebel, City city);

// Raises up to five armies of new officers out of so many men, and sends them along the route. No garrison pays.
void sendAllArmy2AttackCity2(City city, double men, City target, const Route& route);

void sendArmyToAttackArmy(City city, Army attacker);
void setEnemyArmyChaos(City city, Army attacker);
void sendRescueArmyToCity2AI(City city, Army attacker);
bool sendArmyToAttackCity(City city);
// Only those with more hostile men near than defenders: each city named here mans its outposts.
std::vector<Id> getInfluenceDangerousCity(Influence faction);
void refreshInfluenceEvents(Influence faction);
void refreshCorruption(Influence faction);
void getNewHero(Influence faction);
void refreshSetItem2Hero(Influence faction);
void refreshAttachedInfluenceResign(Influence faction);
void refreshGetWifebyOffical(Influence faction);
void setFree2ArmyCount(Influence faction);
void refreshTeacherAndStudent(Influence faction);
void refreshInfluenceDependenceAndResilience(Influence faction);
void refreshEmbodyCity2Area2(Influence faction);
void updateLeaderCredit(Influence faction);
void setFriendlyMatchLeader(Influence faction);
void refreshInfluenceMoveHero(Influence faction);
void refreshInfluenceArmyDistribution(Influence faction);
void refreshInfluenceCounsellor(Influence faction);
void refreshInfluenceOfficalCommission(Influence faction);
void takeBackPrisoner(Influence faction);
void refreshCitySpeciality2Consumption(Influence faction);
void refreshInfluenceFocusAttackCity(Influence faction);
void refreshHeroResign(Influence faction);
bool refreshInfluenceRevoke(Influence faction);
