#pragma once
#include <string>

#include "store/records.hpp"

// The asset that shows him: his portrait, or a child's picture by age, sex and bent. There is no separate small
// picture: the stage scales the one there is. Screens show the dead in grey.
std::string getHeroIcon(Hero hero);
