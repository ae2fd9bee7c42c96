#include "realm/affairs/battle/learning.hpp"

#include <fmt/format.h>

#include "base/lists.hpp"
#include "realm/affairs/battle/dispatches.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/experience.hpp"
#include "realm/world/army/skills.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/story.hpp"

namespace {

double luck(StoryInfo& story) { return story.random.range(0.7, 1.2); }

// Those of its officers who know the tactic, in a random order.
std::vector<Hero> adeptsOf(Army army, Id tactic) {
  return army.story().random.randomSort(
      filtered(army.officers(), [&](Hero officer) { return isHaveSkill(officer, tactic) > 0; }));
}

// Ends the sentence with his new level, and writes it into his history.
std::string noteLevel(Hero hero, const Blow& blow, const std::string& deed) {
  std::string entry = deed + "【" + getSkillLevel(hero, blow.tactic->ID) + "】";
  setHistory(hero, hero.story().round(), entry, LifeEvent::skillChanged);
  return entry;
}

void reportLevel(Hero hero, const Blow& blow, const std::string& deed) {
  addOfficerNews(hero, hero.FullName() + noteLevel(hero, blow, deed), blow.by.point());
}

std::string useOf(const Blow& blow, const Blow::Hit& hit) {
  return fmt::format("在战斗中用【{}】{}【{}】", blow.tactic->Name, hit.damage < 0 ? "恢复" : "攻击",
                     hit.target.name());
}

void learnFromSuccess(const Blow& blow, const Blow::Hit& hit, const std::vector<Hero>& adepts) {
  const Id tactic = blow.tactic->ID;
  const Hero user = adepts.front();
  const auto rises = [&](Hero hero, double uses, double steps, double needed) {
    if (isHaveSkill(hero, tactic) >= highestLevel || uses * luck(hero.story()) <= needed * steps * steps) return false;
    addSkill(hero, tactic);
    return true;
  };
  const double uses = getHistory2SkillCount(user, tactic);
  if (rises(user, uses, 1 + isHaveSkill(user, tactic), 2))
    reportLevel(user, blow, useOf(blow, hit) + "成功，使其等级达到");
  for (Hero companion : std::span(adepts).subspan(1)) {
    const double steps = 1 + isHaveSkill(user, tactic) - isHaveSkill(companion, tactic);
    if (rises(companion, uses - getHistory2SkillCount(companion, tactic), steps, 3))
      reportLevel(companion, blow,
                  fmt::format("在战斗中学得【{}】打出的【{}】，使其等级达到", user.FullName(), blow.tactic->Name));
  }
}

void unlearnFromFailure(const Blow& blow, const Blow::Hit& hit, Hero user) {
  const Id tactic = blow.tactic->ID;
  const double level = isHaveSkill(user, tactic);
  if (level <= 1 || level * level / (1 + getHistory2SkillCount(user, tactic)) * luck(user.story()) <= 2) return;
  removeSkill(user, tactic);
  if (isHaveSkill(user, tactic) < level) reportLevel(user, blow, useOf(blow, hit) + "时被敌方识破，其兵法降级为");
}

void learnFromEnemy(const Blow& blow, const Blow::Hit& hit, bool wasLedByAdept) {
  const Id tactic = blow.tactic->ID;
  if (hit.outcome != Impact::seenThrough || hit.target.isCity) return;
  if (!blow.by.story().random.chance(wasLedByAdept ? 0.1 : 0.05)) return;
  const std::vector<Hero> adepts = adeptsOf(hit.target.army, tactic);
  if (adepts.empty() || isHaveSkill(adepts.front(), tactic) >= highestLevel) return;

  const Hero hero = adepts.front();
  addSkill(hero, tactic);
  const std::string insight =
      fmt::format("识破了敌方【{}】部队的【{}】，其等级达到", blow.by.name(), blow.tactic->Name);
  noteLevel(hero, blow, "在战斗中，" + insight);
  const std::string line =
      wasLedByAdept ? "在战斗中，" + hero.FullName() + insight
                    : hero.FullName() + "在战斗中被【" + blow.tactic->Name + "】攻击后领悟了其精髓，其等级达到";
  addOfficerNews(hero, line + "【" + getSkillLevel(hero, tactic) + "】", blow.by.point());
}

void practise(Army army, Practice practice, double men) {
  if (const Hero leader = army.Leader()) leader.edit().*practice += std::floor(men / 1000);
  if (const Hero lieutenant = army.Lieutenant()) lieutenant.edit().*practice += std::floor(men / 2000);
}

}  // namespace

void learnFromTactic(const Blow& blow, const Blow::Hit& hit) {
  if (blow.by.isCity) return learnFromEnemy(blow, hit, true);
  const Id tactic = blow.tactic->ID;
  for (Hero officer : blow.by.army.officers()) setHistory2Skill(officer, tactic, std::abs(hit.damage));
  if (!isStudyEnableSkill(tactic)) return;

  const std::vector<Hero> adepts = adeptsOf(blow.by.army, tactic);
  if (!adepts.empty()) {
    if (hit.outcome == Impact::seenThrough) unlearnFromFailure(blow, hit, adepts.front());
    else if (hit.outcome == Impact::hit || hit.damage < 0) learnFromSuccess(blow, hit, adepts);
  }
  learnFromEnemy(blow, hit, !adepts.empty());
}

void practiseFormation(Army army, const PostHolder& holder, const Combatant& beaten) {
  StoryInfo& story = army.story();
  const ArmyExtra& deeds = army->extra;
  const double level = isHaveFormation(holder.hero, deeds.formation);
  if (!deeds.formation || level >= highestLevel) return;
  const double practice =
      std::sqrt(getMonths(army)) + deeds.annihilation + deeds.annihilation_navy + deeds.annihilation_city;
  if (practice * luck(story) / std::pow(holder.of(3, 5, 6) + level, 2) <= 2) return;

  addFormation(holder.hero, deeds.formation);
  const std::string entry =
      fmt::format("在战斗中，因攻陷【{}】，其【{}】阵法得到提升，等级达到【{}】", beaten.name(),
                  getFormationName(story, deeds.formation), getFormationLevel(holder.hero, deeds.formation));
  setHistory(holder.hero, story.round(), entry);
  addOfficerNews(holder.hero, holder.hero.FullName() + entry, beaten.point());
}

double addArmyExp(Army army) {
  const double gain = army->isOut ? std::trunc(getArmyCount(army) / 3000) : 0;
  army.edit().Experience += gain;
  return gain;
}

void addArmyAttackExp(Army army) {
  if (isOnWater(army)) return practise(army, &HeroRow::ShuiBing, getArmyCount(army));
  for (const auto& [kind, practice] : practiceByKind) {
    double men = 0;
    eachUnit(army,
             [&, kind = kind](const ArmyStyleRow& style, double count) { men += style.Type == kind ? count : 0; });
    if (men > 0) practise(army, practice, men);
  }
}
