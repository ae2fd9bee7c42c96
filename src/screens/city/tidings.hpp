#pragma once
// What a city's lord should know at once: who is coming, and what it lacks.
#include <string>
#include <vector>

#include "store/records.hpp"
#include "toolkit/global/played_game.hpp"

struct Tiding {
  std::string text, sign;
  unsigned colour = 0;
  std::function<void()> open = {};  // its details, or the command that helps
  std::string brief = {};           // where the text would be too long
};

// Dangers first.
std::vector<Tiding> getTidings(City city, PlayedGame game);
