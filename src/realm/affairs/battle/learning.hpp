#pragma once
#include "realm/affairs/battle/blow.hpp"

// What officers learn in battle.

// A tactic has met one target: those who used it may rise or fall a level in it, those who saw through it may rise.
void learnFromTactic(const Blow& blow, const Blow::Hit& hit);
// The army has taken or destroyed `beaten`: its officer may rise a level in its formation.
void practiseFormation(Army army, const PostHolder& holder, const Combatant& beaten);

// After an attack step the army gains experience; returns how much, for the battle report.
double addArmyExp(Army army);
// After a hit its leader and lieutenant gain practice with the troops that they led.
void addArmyAttackExp(Army army);
