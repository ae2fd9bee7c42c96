#pragma once
#include <functional>
#include <string>

#include "store/records.hpp"

// Puts a faction's proposal to the player. Calls back exactly once: with a no, when the window goes without an answer.
void openProposal(Influence faction, std::string content, std::function<void(bool yes)> answered);
