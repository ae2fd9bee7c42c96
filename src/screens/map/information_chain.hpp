#pragma once
// Shows what the rules have queued for the player, one record after the other.
#include <functional>

#include "store/news.hpp"

// Opens the window of a record, and calls back exactly once: when that closes, or at once when there is none.
// A popup with a `delay` in ms closes by itself.
void showInformation(StoryInfo& story, const Information& record, std::function<void()> closed, double delay = 0);
