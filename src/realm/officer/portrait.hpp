#pragma once
#include <string>

#include "store/records.hpp"

// The faces of new officers that are younger than this have an older self, which they show a generation later.
inline constexpr int matureFace = 45;
bool hasAged(Hero hero);

// Emperors of the heartland do, and those whom others have deposed.
bool wearsCrown(Hero hero);

// The asset that shows him: his portrait, or a child's picture by age, sex and bent. Only the painted portraits have
// a small form, or one with an emperor's crown. Screens show the dead in grey.
std::string getHeroIcon(Hero hero, bool small = false);
