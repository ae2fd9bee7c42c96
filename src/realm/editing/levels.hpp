#pragma once
// The skills and formations that officers and treasures can be given by hand.
#include "realm/editing/draft.hpp"

// In the order in which their changes are told.
const std::vector<Id>& editableSkills();
const std::vector<Id>& editableFormations();

// A line for each of the codes that has a name: "成功修改技能【冲锋】。"
void tellLevels(ChangeLines& lines, const StoryInfo& story, const std::vector<Id>& skills,
                const std::vector<Id>& formations = {});
