#pragma once
#include "store/records.hpp"

// What a fight does for the merit of those who lead.

// The governor's: for men killed, an army destroyed, men lost, the city lost.
void setCityKillToCredit(City city, double killed);
void setCityAnnihiationToCredit(City city);
void setCityDeathToCredit(City city, double lost);
void setCityBeSurrenderToCredit(City city);

// That of an army's officers: for men killed and lost, for an enemy destroyed, for being destroyed.
void setArmyKillToCredit(Army army, double men);
void setArmyDeathToCredit(Army army, double men);
void setArmyAnnihiationToCredit(Army army);
void setArmyBeAnnihiationToCredit(Army army);
