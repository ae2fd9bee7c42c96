#pragma once
#include <string>

#include "store/records.hpp"

// The asset that shows him: his portrait, or a child's picture by age, sex and bent. Only the painted portraits have
// a small form. Screens show the dead in grey.
std::string getHeroIcon(Hero hero, bool small = false);
