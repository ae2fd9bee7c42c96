#pragma once
// Every shared dialog with something in it. None changes the game: what is answered is only said in an alert.
#include <functional>
#include <optional>
#include <vector>

#include "toolkit/global/played_game.hpp"

struct Sample {
  const char* name;  // of its button, for scripts
  const char* label;
  std::function<void()> open;  // none: it needs a player
};
std::vector<Sample> allSamples(const std::optional<PlayedGame>& game);
