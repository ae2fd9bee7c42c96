#pragma once
// Whom an officer can be given as kin. `copy` holds the pending edit, `live` is the officer as the game knows him.
#include <string>
#include <vector>

#include "store/records.hpp"

enum class Relative { father, mother, swornBrother, wife };

std::vector<Hero> getRelatives(Hero hero, Relative kind);
// Empty when he can have such relatives.
std::string whyNoRelatives(Hero copy, Relative kind);
// Those whom he has already are among them, whatever the rules say.
std::vector<Hero> getRelativeCandidates(Hero live, Hero copy, Relative kind);
// Writes the copy alone. Gives why not, and then nothing has changed.
[[nodiscard]] std::string chooseRelatives(Hero copy, Relative kind, const std::vector<Hero>& chosen);
// Gives the officer the relatives of the copy, and keeps the other side of each bond in step.
void takeRelatives(Hero live, Hero copy, Relative kind);
