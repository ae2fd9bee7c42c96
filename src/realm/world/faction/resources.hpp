#pragma once
#include <vector>

#include "store/records.hpp"

// A faction's goods lie in its cities; those of towns do not count.

Stock getInfluenceResource(Influence faction);
double getInfluenceResource2Name(Influence faction, Id good);
// A gain goes to a random main city; a loss is taken from the cities in their order, as far as they have any.
void setInfluenceResource2Name(Influence faction, Id good, double amount);
void useInfluenceResource2Names(Influence faction, const Stock& bundle);
// The first good of the bundle of which it has too little; Id() when it has all.
Id getLackingResource(Influence faction, const Stock& bundle);
// It has just dealt in this good: extra.common_speciality keeps the last ten, the newest first.
void addUseSpeciality(Influence faction, Id good);

// Concentrated production: the faction's workshop to which a good is assigned, and a workshop's good.
City isStrengthProduce(Influence faction, Id good);
Id getStrengthProduce(Influence faction, Id workshop);
void setStrengthProduce(Influence faction, Id workshop, Id good);
void removeStrengthProduce(Influence faction, Id workshop);

// This round's dealings with a trading house, which is named by its look; -1 when there were none.
enum class Dealing { buy, sell };
double getInfluenceBusinessCount(Influence faction, Id house, Dealing kind);
void setInfluenceBusinessCount(Influence faction, Id house, Dealing kind, double count);

// The engineering works finished in its main cities; whether one of its places has finished this one (true of none).
std::vector<Id> getInfluenceEngineering(Influence faction);
bool isEngineeringDone(Influence faction, Id work);
