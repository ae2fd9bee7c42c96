#pragma once
#include "store/records.hpp"

// The player's year of examinations, once he has opened them: new candidates in the first month, the four subjects from
// the third to the sixth, the provincial in the seventh and the metropolitan in the eleventh. Tests the date itself.
void refreshInfluenceExamination(StoryInfo& story);
