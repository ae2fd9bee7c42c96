#pragma once
#include "store/records.hpp"

// Mends what the round has left wrong with an army. One that stands in a foreign city, or of whose officers one has
// changed sides, is dismissed: then the answer is false, and its faction may have ended.
bool fixArmy(Army army);
