#pragma once
#include <limits>
#include <vector>

#include "realm/affairs/computer/draft.hpp"

// How a city of the computer raises armies: first it tops up those that stand in it, then its idle officials get
// commands, and last it finds commanders for the one campaign.

// The least that is sent against a city.
constexpr double leastSiegeForce = 24000;
// What a city's garrison can spare for that: it keeps 10,000 men at home.
double getMenForSiege(City city);

enum class MusterCause { counterAttack, callUp, attack };

struct MusterOrder {
  MusterCause cause;
  double available, need;                                        // in men
  double mostPerArmy = std::numeric_limits<double>::infinity();  // unless its officers can command more
};

struct Muster {
  std::vector<Army> standing;  // their new men have left the garrison already
  std::vector<Draft> drafts;   // theirs leave it when they are enlisted
};
Muster raiseForce(City city, MusterOrder order);

// Stores a new army of the computer and takes its men from the garrison.
Army enlistFromGarrison(City city, Draft& draft);
// The same for all new ones; gives them after those that stood.
std::vector<Army> enlistAll(City city, Muster muster);

// Gives a newly raised army the experience that suits its officers and the age of the game.
void setNewAIArmyExperience(Army army);
