#pragma once
#include "store/records.hpp"

// In the third round of a year the cities compete for the 24 titles. The winner of each is rewarded and holds it for a
// year, in extra.city_title; it cannot win the same title twice running, nor more than five at once.
void doCityTitle(StoryInfo& story);
