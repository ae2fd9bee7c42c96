#pragma once
#include "store/records.hpp"

// What an army and its officers learn by fighting, and what that is worth.

enum class Exertion { landAttack, navyAttack, siege, siegeFromWater, landDefense };
// What the officers' practice with a kind of troops adds: a value is multiplied by 1 + this. On land it depends on
// the style of the unit.
double getExp2ArmyStyle(Army army, Exertion exertion, Id style = {});

// After an attack step the army gains experience; returns how much, for the battle report.
double addArmyExp(Army army);
// After a hit its leader and lieutenant gain practice with the troops that they led.
void addArmyAttackExp(Army army);
// Gives a newly raised army of the computer the experience that suits its officers and the age of the game.
void setNewAIArmyExperience(Army army);

// The officers' merit: for men killed and lost, for an enemy destroyed, for being destroyed.
void setArmyKillToCredit(Army army, double men);
void setArmyDeathToCredit(Army army, double men);
void setArmyAnnihiationToCredit(Army army);
void setArmyBeAnnihiationToCredit(Army army);
