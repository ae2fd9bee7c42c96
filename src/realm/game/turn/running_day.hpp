#pragma once
#include "base/steps.hpp"
#include "store/records.hpp"

// The ten days of a round. Each runs the timed processes, then lets the armies act, then ends for everybody.
// What is added during a day takes part from the next.
Steps playRunningDays(StoryInfo& story);
