#pragma once
#include "store/records.hpp"

// Once a round: a main city of the computer chooses a target, and sends armies against it when it is clearly the
// stronger. Says whether it did.
bool sendArmyToAttackCity(City city);
