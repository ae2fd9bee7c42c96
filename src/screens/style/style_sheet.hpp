#pragma once
#include <optional>

#include "toolkit/global/played_game.hpp"

// For developers, who open it from a script: the parts of the style on one sheet, and a way to every shared dialog.
void openStyleSheet(const std::optional<PlayedGame>& game);
