#pragma once
#include <vector>

#include "realm/world/offices/minister_commands.hpp"
#include "store/records.hpp"

// What ministers raise in the faction's places for its treasury, and pay there out of it. Their duties settle a command
// when it is due, and the budget foretells it.

struct Levy {
  City place;
  double money;  // less than 0 for a subsidy
};
// What the command comes to now, place by place; nothing while no minister sees to it.
std::vector<Levy> getLevies(Influence faction, MinisterCommand command);
double sumOfLevies(const std::vector<Levy>& levies);
// Takes it from the places' own treasuries, and returns the sum.
double drawLevies(const std::vector<Levy>& levies);
// Of all the commands of a season.
double getSeasonsLevies(Influence faction);

// What those who travel pay in a month: there are more stations to build than they have money for.
double getPostHouseFees(Influence faction);
double getCanalFees(Influence faction);
