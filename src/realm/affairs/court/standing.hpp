#pragma once
#include "store/records.hpp"

// How much somebody counts at an emperor's court.

// An official's weight: his seat, his abilities, and how near he is to the emperor and his women.
double getOfficalPowerValue2King(Hero hero, Hero king);
// The part of it that is kinship with the emperor himself.
double getRoyalRelation2King(Hero hero, Hero king);
// A consort's or the mother's weight: her rank, her abilities, her children, and the lords among her kin.
double getWifePowerValue2King(Hero woman, Hero king);
