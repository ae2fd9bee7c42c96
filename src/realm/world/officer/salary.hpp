#pragma once
#include "realm/world/officer/offices.hpp"

// What an officer is paid a month, never below 0.
double getTotalIncome(Hero hero);

// Its parts: base pay and offices, merit, attributes above 100, aptitudes.
double getOfficalIncome(Hero hero);
double getCreditIncome(Hero hero);
double getAblityIncome(Hero hero);
double getExperienceIncome(Hero hero);
// Deducted from them: his household's grain.
double getFamilyIncome(Hero hero);

// The pay of his office of that kind alone.
double getOfficalIncome2Type(Hero hero, OfficeKind kind);
