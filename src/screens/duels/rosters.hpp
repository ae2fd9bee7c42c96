#pragma once
// The two sides as cards, before the series and before each bout. Both answer exactly once, on the frame after they have
// closed, unless the game has ended.
#include <functional>

#include "realm/affairs/duels/series.hpp"

// The player picks who goes into the duel. Nobody: he has retreated.
void openDuellistChoice(DuelSeries series, std::function<void(std::vector<Duellist> picked)> chosen);

// He answers the first of the other side who stands, with the place of one of his own. None: he refuses.
void openDuelPairing(DuelSeries series, std::function<void(std::optional<std::size_t> fighter)> paired);
