#pragma once
#include "realm/throne/rites/requirement.hpp"
#include "stage/pieces.hpp"
#include "store/records.hpp"

// What is asked beside what there is, each marked as met or not; goods with their pictures.
void putRequirements(stage::Holder& holder, Influence faction, const Requirements& requirements);
