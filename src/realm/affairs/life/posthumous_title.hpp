#pragma once
#include <string>

#include "store/records.hpp"

// The name by which a distinguished official of the player is remembered.

// The title for a score, by which of its two parts is the greater; "" when the score is too low.
std::string getDeadTitle(double score, bool civil);
// The title that he would get if he died now; "" for none.
std::string getDeadTitle(Hero hero);
// Bestows it on one who leaves no kin. Call it while he is still alive and in office.
void setDeadTitle(Hero hero);
