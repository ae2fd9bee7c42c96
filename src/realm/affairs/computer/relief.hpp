#pragma once
#include "store/records.hpp"

// The neighbours of the computer's city that this army attacks send it men, each under an officer without a post.
void sendRescueArmyToCity(Army army);
