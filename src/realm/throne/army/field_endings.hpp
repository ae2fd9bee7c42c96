#pragma once
// Orders that take an army off the map.
#include "realm/throne/army/field_order.hpp"

// It hurries unseen to the city from which it set out.
FieldOrder orderQuickRetreat(Army army);
// It ends where it stands; officers and men go to the nearest city.
FieldOrder orderDismissal(Army army);

// How many of its main troops arrive after a march of so many days without the map.
double getMenAfterForcedMarch(Army army, int days);
// The army leaves its wounded and its stragglers behind, and vanishes until it is in that city.
void beginForcedMarch(Army army, City goal);
