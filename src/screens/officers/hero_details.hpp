#pragma once
// All about one officer, with previous and next through the list that he was taken from.
#include <functional>
#include <vector>

#include "store/records.hpp"

// Opens nothing for an empty list.
void openHeroDetails(std::vector<Hero> heroes, std::size_t index = 0);
