#pragma once
#include "base/steps.hpp"
#include "store/records.hpp"

// The timetables of the after-phase: which process runs in which round, for whom and in which order.
// Each goes through all records of its kind and has a file of its own.

Steps refreshHero(StoryInfo& story);
Steps refreshInfluence(StoryInfo& story);
Steps refreshCity(StoryInfo& story);
Steps refreshArmy(StoryInfo& story);
