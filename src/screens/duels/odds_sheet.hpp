#pragma once
#include <memory>

#include "realm/affairs/duels/tournament.hpp"

// The bets on each entrant. Until the first stage is over, the player sets their odds here.
void openOddsSheet(std::shared_ptr<Tournament> tournament);
