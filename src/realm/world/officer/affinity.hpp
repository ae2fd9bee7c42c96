#pragma once
#include "store/records.hpp"

// Who gets on with whom, and which factions an officer hates.

// How far apart two stand on the circle of affinity, 0 to 500; 0 when the other is nobody.
double getFriendlyDValue(Hero hero, Hero other);
// How close they stand: 500 less the distance; 0 when the other is nobody.
double getFriendlyDValue2(Hero hero, Hero other);
// Moves his affinity up to `step` towards the other's, never across the ends of the scale.
void setCloseFriendly2Hero(Hero hero, Hero other, double step);
// Whether that brings him nearer. For some the way on the scale leads round the circle, and first away from the other.
bool canBeDrawnTo(Hero hero, Hero other);

bool isEnermyInfluence(Hero hero, Id faction);
// The dead take no new grudges.
void addEnermyInfluence(Hero hero, Id faction);
void removeEnermyInfluence(Hero hero, Id faction);
