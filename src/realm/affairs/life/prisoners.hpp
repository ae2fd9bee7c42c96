#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// Monthly: a prisoner of a computer faction may be put to death, go over, escape or be let go.
// Those in the player's prisons wait for his word.
void refreshPrisoner(Hero prisoner);
// One of the player's men is back, or one of his prisoners gone: the news must not sound alike.
void tellOfEscape(Hero escaper);
// The player's men are back whom this city or army held.
void tellOfRescue(const std::vector<Hero>& freed, const std::string& captor);
