#pragma once
#include <optional>

#include "store/records.hpp"

// The first examination of the year, which finds new candidates in all the faction's main cities. Gives how many;
// nothing when it has no people to draw on.
std::optional<int> holdCountyExamination(Influence faction);
