#pragma once
#include "store/records.hpp"

// The tactics that an army can use.

// Those of its healthy officers, of their figures and of its troops. Combat draws from the list, so repeats count;
// a skill that suits the army's formation stands twice.
std::vector<Id> getArmySkill(Army army);
// Whether the skill suits the army's formation.
bool getArmySkill2Formation(Army army, Id skill);
// Whether officers get better at the skill by using it.
bool isStudyEnableSkill(Id skill);
