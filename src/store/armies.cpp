#include "store/armies.hpp"

#include "base/lists.hpp"

std::vector<Army> getAllArmy2Type(const StoryInfo& story, std::initializer_list<Id> types) {
  return story.armies.where([&](Army army) { return contains(types, army->ArmyType); });
}

std::vector<Army> getArmiesNear(const StoryInfo& story, MapPoint point, double radius, std::optional<Id> except) {
  std::vector<Army> near;
  for (int square : squaresAround(point, radius))
    for (Army army : story.squareArmies.view(square))
      if (army->InfluenceID != except && distance(point, army.point()) <= radius) near.push_back(army);
  std::ranges::sort(near, {}, [](Army army) { return army->place; });
  return near;
}

std::vector<Id> getSkill2ArmyStyle(const StoryInfo& story, Id style) {
  std::vector<Id> skills;
  for (const ArmySkillRow& skill : story.reference.army_skill)
    if (style && contains(skill.ArmyStyle_Skill, style)) skills.push_back(skill.ID);
  return skills;
}

const FamousSkillRow* getFamousSkill2ArmyStyle(const StoryInfo& story, Id style) {
  for (const FamousSkillRow& skill : story.reference.famous_skill)
    if (style && skill.ArmyStyle == style) return &skill;
  return nullptr;
}
