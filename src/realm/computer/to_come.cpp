// Whoever builds one of these gives it a header of its own, and takes it out of these two files.
#include "realm/computer/to_come.hpp"

bool doHeroMutiny(Influence, Hero, City) { return {}; }
void sendAllArmy2AttackCity2(City, double, City, const Route&) {}
void sendArmyToAttackArmy(City, Army) {}
void setEnemyArmyChaos(City, Army) {}
void sendRescueArmyToCity2AI(City, Army) {}
bool sendArmyToAttackCity(City) { return {}; }
std::vector<Id> getInfluenceDangerousCity(Influence) { return {}; }
void refreshInfluenceEvents(Influence) {}
void refreshCorruption(Influence) {}
void getNewHero(Influence) {}
void refreshSetItem2Hero(Influence) {}
void refreshAttachedInfluenceResign(Influence) {}
void refreshGetWifebyOffical(Influence) {}
void setFree2ArmyCount(Influence) {}
void refreshTeacherAndStudent(Influence) {}
void refreshInfluenceDependenceAndResilience(Influence) {}
void refreshEmbodyCity2Area2(Influence) {}
void updateLeaderCredit(Influence) {}
void setFriendlyMatchLeader(Influence) {}
void refreshInfluenceMoveHero(Influence) {}
void refreshInfluenceArmyDistribution(Influence) {}
void refreshInfluenceCounsellor(Influence) {}
void refreshInfluenceOfficalCommission(Influence) {}
void takeBackPrisoner(Influence) {}
void refreshCitySpeciality2Consumption(Influence) {}
void refreshInfluenceFocusAttackCity(Influence) {}
void refreshHeroResign(Influence) {}
bool refreshInfluenceRevoke(Influence) { return {}; }
bool makeThief2City(City, double) { return {}; }
