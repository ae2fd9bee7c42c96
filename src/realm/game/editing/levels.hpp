#pragma once
// The skills and formations that officers and treasures can be given by hand.
#include "base/lists.hpp"
#include "realm/game/editing/draft.hpp"

// In the order in which their changes are told.
const std::vector<Id>& editableSkills();
const std::vector<Id>& editableFormations();

// A line for each of the codes that has a name: "成功修改技能【冲锋】。"
void tellLevels(ChangeLines& lines, const StoryInfo& story, const std::vector<Id>& skills,
                const std::vector<Id>& formations = {});

// The skills of an officer or a treasure; `copy` is the draft of `live`.
template <class Rec> EditField skillField(Rec live, Rec copy) {
  const auto changed = [=] {
    return filtered(editableSkills(), [=](Id code) { return isHaveSkill(live, code) != isHaveSkill(copy, code); });
  };
  return {.name = "skill",
          .label = "技能",
          .differs = [=] { return !changed().empty(); },
          .write =
              [=](ChangeLines& lines) {
                tellLevels(lines, live.story(), changed());
                live.edit().extra.skill = copy->extra.skill;
              }};
}
