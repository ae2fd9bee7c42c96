#pragma once
#include <initializer_list>
#include <string>

#include "realm/world/army/codes.hpp"
#include "store/records.hpp"

// What an army is and where it stands.
// One that is still being raised is a plain ArmyRow; Army(&row) lets every value and setter work on it.

// Files the army in the game and returns the stored one. It gets an ID when it has none, and replaces one of its ID.
Army addArmy(StoryInfo& story, ArmyRow row);
// A copy without an ID that is not stored: to try a change and ask its price.
ArmyRow getCloneArmy(Army army);

// Whether its type is one of these: isArmyType(army, {armyType::battle, armyType::bandits}).
bool isArmyType(Army army, std::initializer_list<Id> types);
// A battle army, also as camp, tower, fortress, trap or ambush.
bool isMilitary(Army army);
// One that walks the map and fights for its way: not dug in, and no caravan, explorer on the road or lone officer.
bool isMobileTroops(Army army);
// Bandits under a leader.
bool isTheifArmy(Army army);
// Whether it serves the player's faction; any faction.
bool isArmy2Player(Army army);
bool isArmy2Influence(Army army);
// What its type is called.
std::string getArmyType(Army army);

// Whether it is to be seen on the map: outside, and not away on a quick trip or a forced march.
bool isOnMap(Army army);
// Its own point, or that of the city in which it stands.
MapPoint getArmyPosition(Army army);
// Whether its own point is on the water.
bool isOnWater(Army army);

// Its time of service in rounds; 1 in the round in which it was raised.
double getMonths(Army army);
// The levels of a skill among its officers, summed.
double getOfficerSkill(Army army, Id skill);

// Its officers leave their posts and stay where they are.
void clearOfficers(Army army);

// Whether the player has marked it on the map; sets or takes away the mark.
bool isGetPosition(Army army);
void setGetPosition(Army army, bool isMarked);
