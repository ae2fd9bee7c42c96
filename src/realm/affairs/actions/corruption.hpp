#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// A case against an official, looked into every thirty days. It ends once he has left the faction or is in prison;
// one of the ruler's own family does no harm.
struct CorruptionCase {
  Id hero, influence;
  double isExposed = 0;
  static void fields(Fields& f);
};

// At the end of the case he rebels in his city, if he is still as corrupt.
void refreshCorruption2Mutiny(Action action);
// Every time he takes his city's money, land or people for his own estate.
void refreshCorruption2Money(Action action);
void refreshCorruption2Evil(Action action);
void refreshCorruption2Bully(Action action);

// Fields are at hand only for who sits in a town or village.
bool canGrabLand(Hero official);

// The cases against those who live and still serve the faction.
std::vector<Action> getCorruptionCases(Influence faction);
// "贪污"
std::string getCrime(Action accusation);

// There is proof now.
void expose(Action accusation);
bool isExposed(Action accusation);
// The proved cases that are worth a dismissal: an able man's petty graft costs less than he does good.
std::vector<Action> getExposedCases(Influence faction);
