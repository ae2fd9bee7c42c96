#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"
#include "store/rows/reference.hpp"

// Offices. What one grants lives on in its holder's attributes, loyalty and skills, so never write OfficalID directly.

// The Type of an office; an officer holds one of each at most.
enum class OfficeKind { civil, military, fief };

bool isHaveOffical(Hero hero, Id office);
// The rows of his offices in the order taken, and the one of a kind; null when he has none.
std::vector<const OfficeRow*> getOffical(Hero hero);
const OfficeRow* getOffical(Hero hero, OfficeKind kind);
// What all his offices give together: sumOverOffices(hero, &OfficeRow::Income).
double sumOverOffices(Hero hero, double OfficeRow::*column);

// Whether degree, merit and attributes allow him the office.
bool isMatchOffical(Hero hero, Id office);
// Takes the office in place of the one of its kind.
void addOffical(Hero hero, Id office);
void clearOffical(Hero hero, Id office);
void clearAllOffical(Hero hero);

// What his faction's culture calls his office of that kind, "" without a faction. The dead go by their posthumous title.
std::string getOfficalName(Hero hero, OfficeKind kind);
// What it calls any office.
std::string getOfficalName2(Hero hero, Id office);
// His highest title: the fief, else the military, else the civil one.
std::string getOfficalFullName2(Hero hero);
// All his titles joined, or else what he is.
std::string getOfficalFullName(Hero hero);
// His name with his highest title before it.
std::string FullName2Offical(Hero hero);
