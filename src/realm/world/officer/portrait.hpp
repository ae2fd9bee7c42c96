#pragma once
#include <string>

#include "store/records.hpp"

// Whether he shows the older self that the faces of new officers have.
bool hasAged(Hero hero);

// Emperors of the heartland do, and those whom others have deposed.
bool wearsCrown(Hero hero);

// The asset that shows him: his portrait, or a child's picture by age, sex and bent. Only the painted portraits have
// a small form, or one with an emperor's crown. Screens show the dead in grey.
std::string getHeroIcon(Hero hero, bool small = false);
