#pragma once
#include "store/information.hpp"

// What the officers have brought back, a line each. `closed` runs exactly once, however the list goes; a treasure that
// was found is shown after it.
void openErrandResults(const StoryInfo& story, news::ErrandResults results, std::function<void()> closed = {});
