#pragma once
// An officer answers the player in words that fit him, and in his voice.
#include <functional>
#include <string>

#include "store/records.hpp"

// His line for a situation of realm/world/officer/dialogue.hpp, else the fallback. Its voice starts at once.
std::string getHeroDialog(Hero hero, Id situation, std::string fallback);

// Queues an alert in which he says that line and then the suffix. `closed` runs in any case, also for nobody.
void getHeroFeedback(Hero hero, Id situation, std::string fallback, std::function<void()> closed = {},
                     const std::string& suffix = "");
