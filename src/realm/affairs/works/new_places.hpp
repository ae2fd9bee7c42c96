#pragma once
#include "store/records.hpp"

// Founds a place that a finished work or a reward brings, from one entry of its `new_city`.
// It lies in `area` unless the entry says otherwise; an ID that is taken is replaced by a new one.
City foundPlace(StoryInfo& story, const Json& plan, Id owner, Id area);
