#include "realm/throne/army/training.hpp"

#include "base/text.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/officer/aptitudes.hpp"
#include "realm/world/officer/officials.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/story.hpp"

namespace {

constexpr double strategistsUsed = 10;
Id strategists() { return Id("兵家"); }

bool isCombatSkill(int number) { return number >= 1 && number <= 16; }
bool isStrategySkill(int number) { return (number >= 17 && number <= 22) || (number >= 93 && number <= 102); }

// What a training would bring.
struct Lesson {
  double experience = 0;
  Aptitude aptitude{};
  double practice = 0;  // the leader's, in that aptitude
  Id combatSkill, strategySkill;
};

// Only the trainer's best skill of the family is taught, and only to one who knows it less well.
Id skillFor(Hero pupil, Hero trainer, bool (*isOfFamily)(int)) {
  Id best;
  for (const ArmySkillRow& skill : trainer.story().reference.army_skill)
    if (isOfFamily(skill.ID.number()) && isHaveSkill(trainer, skill.ID) > (best ? isHaveSkill(trainer, best) : 0))
      best = skill.ID;
  return pupil && best && isHaveSkill(trainer, best) > isHaveSkill(pupil, best) ? best : Id();
}

Lesson lessonOf(Hero trainer, Army army) {
  const auto levelOf = [trainer](const Aptitude& one) -> double { return (*trainer).*one.value; };
  const Aptitude best = std::ranges::max(allAptitudes, {}, levelOf);
  const Hero leader = army.Leader();
  return {.experience = trainer.Power() + army.Lieutenant().Power(),
          .aptitude = best,
          .practice = leader ? std::ceil(getMathSQRT(levelOf(best) - (*leader).*best.value)) : 0,
          .combatSkill = skillFor(army.Lieutenant(), trainer, isCombatSkill),
          .strategySkill = skillFor(army.Counsellor(), trainer, isStrategySkill)};
}

std::vector<std::string> describe(const Lesson& lesson, Army army) {
  std::vector<std::string> gains{fmt::format("{}部队经验增加了{}", army->Name, lesson.experience)};
  if (lesson.practice > 0)
    gains.push_back(
        fmt::format("主帅{}的{}经验增加了{}", army.Leader().FullName(), lesson.aptitude.name, lesson.practice));
  if (lesson.combatSkill)
    gains.push_back(fmt::format("副将{}的战斗技能【{}】有所进步", army.Lieutenant().FullName(),
                                getSkillName(army.story(), lesson.combatSkill)));
  if (lesson.strategySkill)
    gains.push_back(fmt::format("参谋{}的谋略技能【{}】有所进步", army.Counsellor().FullName(),
                                getSkillName(army.story(), lesson.strategySkill)));
  return gains;
}

}  // namespace

std::vector<Army> CityTraining::armies() const {
  return filtered(getCityArmy2Battle(city), [](Army one) { return one.Lieutenant() && !one.Lieutenant()->isAction; });
}

std::vector<Hero> CityTraining::trainers() const {
  const auto isFree = [this](Hero hero) { return !hero->isAction && hero != army.Lieutenant(); };
  return fittestFirst(filtered(getCityHero2Offical(city), isFree), Attribute::power);
}

std::string CityTraining::whyNotHere() const {
  return firstOf({refuseIf(getInfluenceResource2Name(city.influence(), strategists()) < strategistsUsed,
                           "每次练兵必须消耗资源【兵家】10份。"),
                  refuseIf(armies().empty(), "暂无合适的部队可供练兵。")});
}

std::string CityTraining::why() const {
  return firstOf({whyNotHere(), whyNotAmong(army, armies()),
                  whyNotAmong(trainer, trainers(), "暂无合适的人选前往训练部队【" + army->Name + "】。")});
}

Price CityTraining::price() const {
  Price price;
  price.goods.add(strategists(), strategistsUsed);
  if (!army || !trainer) return price;
  const Lesson lesson = lessonOf(trainer, army);
  price.prospects = {{"部队经验", army->Experience, army->Experience + lesson.experience}};
  const std::vector<std::string> gains = describe(lesson, army);
  price.gain = join({gains.begin() + 1, gains.end()}, "，");
  return price;
}

std::string CityTraining::apply() const {
  const Lesson lesson = lessonOf(trainer, army);
  markUsed({trainer, army.Lieutenant()});
  army.edit().Experience += lesson.experience;
  army.Leader().edit().*lesson.aptitude.value += lesson.practice;
  if (lesson.combatSkill) addSkill(army.Lieutenant(), lesson.combatSkill);
  if (lesson.strategySkill) addSkill(army.Counsellor(), lesson.strategySkill);
  return "主公，经过" + trainer.FullName() + "的训练后" + join(describe(lesson, army), "，") + "。";
}
