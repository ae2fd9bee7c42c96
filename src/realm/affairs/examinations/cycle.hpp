#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// The player's year of examinations, once he has opened them: new candidates in the first month, the four subjects from
// the third to the sixth, the provincial in the seventh and the metropolitan in the eleventh. Tests the date itself.
void refreshInfluenceExamination(StoryInfo& story);

// The four offices that hold a subject each. Without its examiner a subject is not held.
struct Examiner {
  int month;  // from 0
  std::string subject, office;
  Hero holder;
};
std::vector<Examiner> getExaminers(Influence faction);
