#pragma once
#include <optional>

#include "store/information.hpp"
#include "store/records.hpp"

// What a row of influence_event holds ready for either end of its duel or question: does it, and gives what is told.
std::optional<news::Event> bringAbout(Influence faction, Id event, bool isWon, bool moving = false);
