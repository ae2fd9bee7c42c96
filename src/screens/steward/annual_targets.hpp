#pragma once
// The targets of a year: setting them, and how they are met. `closed` runs exactly once, however the window goes.
#include <functional>

#include "store/information.hpp"
#include "store/records.hpp"

void openAnnualTargets(Influence faction, std::function<void()> closed = {});
void openAnnualReview(Influence faction, const news::AnnualReview& review, std::function<void()> closed = {});
// The same figures while the year runs.
void openAnnualProgress(Influence faction);
