#pragma once
#include <vector>

#include "store/records.hpp"

// Where a faction's men are needed, and how the computer gets them there.

// Its main cities that should man their outposts, for more hostile men are near than they have defenders.
std::vector<Id> getOutnumberedCities(Influence faction);

// Monthly: safe cities send what they can spare to those that have less than their share.
void refreshInfluenceArmyDistribution(Influence faction);
// Sends up to so many men of the garrison and says how many: none when it would be too few, or there is no way.
double sendTransport(City from, City to, double men);
// Every season: garrisons that have outgrown the people go back to their fields.
void setFree2ArmyCount(Influence faction);
