#pragma once
#include "realm/throne/officer/hiring.hpp"
#include "toolkit/global/played_game.hpp"

constexpr int helpOnSelection = 12;

// The player picks among the candidates and may give them a teacher. Those whom he does not pick are gone.
void openHeroSelectionResult(Candidates candidates, Hero promoter, City city, PlayedGame game);
