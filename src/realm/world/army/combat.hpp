#pragma once
#include "store/records.hpp"

// How strong an army is at this moment, and what one blow of it does. All results are whole numbers.

// Against armies and against cities, from the land and from the water.
double getLandAttack(Army army);
double getNavyAttack(Army army);
double getCityAttack(Army army);
double getCityAttack2Navy(Army army);

double getLandDefense(Army army);
double getNavyDefense(Army army);
// The one of the two that counts where it stands; and with the heart that rations give.
double getFightDefense(Army army);
double getFirmness(Army army);
// Whoever hates the enemy's faction strikes the harder.
double getHatredFactor(Hero leader, Id enemyFaction);

// The sum of all six values.
double getArmyPower(Army army);

// The men that one blow takes out of the target's ranks, or out of the city's defenders: never more than there are.
double getAttackDamage2Army(Army army, Army target);
double getAttackDamage2City(Army army, City target);
