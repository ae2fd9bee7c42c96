#pragma once
#include "store/records.hpp"

// Founds a place that a finished work brings, from one entry of its `new_city`, and gives it to the builder.
// It lies in `area` unless the entry says otherwise; an ID that is taken is replaced by a new one.
City foundPlace(const Json& plan, Influence builder, Id area);
