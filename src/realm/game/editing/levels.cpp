#include "realm/game/editing/levels.hpp"

#include "realm/world/officer/skills.hpp"

namespace {

void addCodes(std::vector<Id>& codes, char letter, int first, int last) {
  for (int number = first; number <= last; ++number) codes.emplace_back(letter + std::to_string(number));
}

}  // namespace

const std::vector<Id>& editableSkills() {
  static const std::vector<Id> skills = [] {
    std::vector<Id> codes;
    addCodes(codes, 'S', heroSkill::charge.number(), heroSkill::discipline.number());
    addCodes(codes, 'S', heroSkill::speed.number(), heroSkill::renown.number());
    return codes;
  }();
  return skills;
}

const std::vector<Id>& editableFormations() {
  static const std::vector<Id> formations = [] {
    std::vector<Id> codes;
    addCodes(codes, 'F', 1, 16);
    return codes;
  }();
  return formations;
}

void tellLevels(ChangeLines& lines, const StoryInfo& story, const std::vector<Id>& skills,
                const std::vector<Id>& formations) {
  const auto tell = [&lines](const std::string& kind, const std::string& name) {
    if (!name.empty()) lines.push_back("成功修改" + kind + "【" + name + "】。");
  };
  for (Id skill : skills) tell("技能", getSkillName(story, skill));
  for (Id formation : formations) tell("阵型", getFormationName(story, formation));
}
