#pragma once
#include <vector>

#include "store/records.hpp"

// A faction in figures. Nothing is kept: each is counted when asked for.

// All men under arms: garrisons, armies, and troops on their way between cities. getArmyCount2: the garrisons alone.
double getArmyCount(Influence faction);
double getArmyCount2(Influence faction);
// Reserves, with those on their way, and without them.
double getSoldierCount(Influence faction);
double getNormalSoldierCount(Influence faction);
double getPeopleCount(Influence faction);
double getArea(Influence faction);
// Of all main cities, from 0 to 1.
double getShareOfRealm(Influence faction);
// The sums of its officers' merit, its armies' power, and its battle armies' three attack values.
double getHeroCredit(Influence faction);
double getArmyPower(Influence faction);
double getArmyAttack(Influence faction);

// Means, 0 over nothing: medicine of all places; age of the officers; government and culture of the main cities.
double getYiXueAvg(Influence faction);
double getHeroAvgAge(Influence faction);
double getCityAvgManagement(Influence faction);
double getCityAvgCulture(Influence faction);

// Its weight in the realm; its standing with emperor, officers and neighbours.
double getInfluencePower2(Influence faction);
double getInfluenceAuthority(Influence faction);
// What the ruler can get done in a council.
double getInfluenceEnergy(Influence faction);
// Cohesion: a low value marks a divided faction.
double getDivisionValue(Influence faction);

// Add to the emperor's opinion of the faction (extra.king_opinion) and to its services to him (extra.king_contribution).
void setInfluenceOpinion2King(Influence faction, double change);
void setInfluenceContribution2King(Influence faction, double change);

// The regions all of whose district capitals it holds.
std::vector<Id> getWholeArea(Influence faction);
