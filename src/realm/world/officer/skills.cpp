#include "realm/world/officer/skills.hpp"

#include "base/extremes.hpp"
#include "base/lists.hpp"
#include "realm/world/army/codes.hpp"
#include "store/story.hpp"

namespace {

const std::vector<Id>& figureSkills(Hero hero) { return hero.story().reference.hero_solo[hero->SoloID].Skill; }

double copies(const std::vector<Id>& list, Id code) { return static_cast<double>(std::ranges::count(list, code)); }

double asLevel(double copies) { return std::min<double>(copies, highestLevel); }

std::vector<Id> distinct(const std::vector<Id>& list) {
  std::vector<Id> codes;
  for (Id code : list) addOnce(codes, code);
  return codes;
}

Id bestKnown(const std::vector<Id>& list) {
  return greatestOf(list, [&](Id code) { return asLevel(copies(list, code)); });
}

void forget(std::vector<Id>& list, Id code) {
  std::erase_if(list, [&](Id known) { return !known || known == code; });
}

std::string levelName(double level) {
  static constexpr std::array names{"×", "初学", "入门", "熟练", "精通", "登极", "化境"};
  return names[toInt(level)];
}

}  // namespace

double isHaveSkill(Hero hero, Id skill) {
  return asLevel(copies(hero->extra.skill, skill) + copies(figureSkills(hero), skill));
}

std::vector<Id> getHeroSkill(Hero hero) {
  std::vector<Id> entries = hero->extra.skill;
  for (Id skill : figureSkills(hero)) entries.push_back(skill);
  return entries;
}

std::vector<Id> getHeroSkill2(Hero hero) { return distinct(getHeroSkill(hero)); }
Id getHeroMaxSkill(Hero hero) { return bestKnown(getHeroSkill(hero)); }

void addSkill(Hero hero, Id skill) {
  if (skill) hero.edit().extra.skill.push_back(skill);
}
void removeSkill(Hero hero, Id skill) { removeFirst(hero.edit().extra.skill, skill); }
void clearSkill(Hero hero, Id skill) { forget(hero.edit().extra.skill, skill); }

double isHaveFormation(Hero hero, Id formation) { return asLevel(copies(hero->extra.formation, formation)); }
Id getHeroMaxFormation(Hero hero) { return bestKnown(hero->extra.formation); }

void addFormation(Hero hero, Id formation) {
  if (formation && isHaveFormation(hero, formation) < highestLevel) hero.edit().extra.formation.push_back(formation);
}
void clearFormation(Hero hero, Id formation) { forget(hero.edit().extra.formation, formation); }

std::string getSkillLevel(Hero hero, Id skill) { return levelName(isHaveSkill(hero, skill)); }
std::string getFormationLevel(Hero hero, Id formation) { return levelName(isHaveFormation(hero, formation)); }
std::string getSkillName(const StoryInfo& story, Id skill) { return story.reference.army_skill[skill].Name; }
std::string getFormationName(const StoryInfo& story, Id formation) {
  return story.reference.army_formation[formation].Name;
}

Id getArmyStyle2Hero(Hero hero) {
  const Indexed<std::vector<Id>>& kinds = hero->extra.army_style_building;
  return kinds.empty() ? standardArmyStyle : *kinds.begin();
}
void addArmyStyle2Hero(Hero hero, Id style) {
  std::vector<Id> kinds = hero->extra.army_style_building;
  kinds.push_back(style);
  hero.army_style_building(std::move(kinds));
}
