#pragma once
#include <string>

#include "store/records.hpp"

// "" when the faction is great and famous enough to make one of its officers a lord.
std::string whyNoFief(Influence faction);
