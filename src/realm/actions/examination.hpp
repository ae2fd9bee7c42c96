#pragma once
#include "store/records.hpp"

// The faction named `influence` opens the state examinations, if it has the rank, a hall and three whole regions.
void refreshInfluenceExamination(Action action);
