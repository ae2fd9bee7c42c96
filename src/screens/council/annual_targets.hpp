#pragma once
#include <functional>

#include "store/records.hpp"

// The targets of a year: setting them, and how they were met. `closed` runs exactly once, however the window goes.

void openAnnualTargets(Influence faction, std::function<void()> closed = {});
void openAnnualReview(Influence faction, std::function<void()> closed = {});
