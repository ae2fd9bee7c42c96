#include "realm/affairs/soldiering/minister.hpp"

#include <fmt/format.h>

#include "realm/affairs/soldiering/recovery.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/offices/ministers.hpp"
#include "store/story.hpp"

namespace {

constexpr int skillsTaught = 22, formationsTaught = 15;  // the first so many of each

std::optional<ActingMinister> ministerFor(Army army, MinisterCommand command) {
  if (!army || !isMilitary(army) || !isArmy2Player(army)) return {};
  return getActingMinister(army.influence(), command);
}

struct Lesson {
  MinisterCommand command;
  const char* prefix;  // of the codes
  int subjects;
  const char* title;
  double (*level)(Hero, Id);
  void (*learn)(Hero, Id);
  std::string (*name)(const StoryInfo&, Id);
};
constexpr Lesson skillLesson{
    ministerCommand::teachSkills, "S", skillsTaught, "技能", isHaveSkill, addSkill, getSkillName};
constexpr Lesson formationLesson{
    ministerCommand::teachFormations, "F", formationsTaught, "阵型", isHaveFormation, addFormation, getFormationName};

void teach(Army army, const Lesson& lesson) {
  const auto minister = ministerFor(army, lesson.command);
  const std::vector<Hero> officers = army.officers();
  if (!minister || officers.empty()) return;
  StoryInfo& story = army.story();
  const Hero pupil = officers[toInt(story.random.randomNumber(0, officers.size() - 1))];
  const int number = story.random.whole(1, lesson.subjects);
  const Id subject(lesson.prefix + std::to_string(number));
  if (lesson.level(pupil, subject) >= highestLevel) return;
  lesson.learn(pupil, subject);
  minister->report(fmt::format("使{}部队的{}学得{}【{}】。", army->Name, pupil.FullName(), lesson.title,
                               lesson.name(story, subject)));
}

void raiseLoyalty(Army army) {
  const auto minister = ministerFor(army, ministerCommand::rewardGenerals);
  if (!minister || army.officers().empty()) return;
  const double gain = std::ceil(minister->power);
  for (Hero officer : army.officers()) officer.edit().Honor += std::max(0.0, gain);
  minister->report(fmt::format("使{}部队的将领忠诚度增加{}。", army->Name, gain));
}

void healWounded(Army army) {
  const auto minister = ministerFor(army, ministerCommand::fieldSurgeons);
  if (!minister || !army->isOut || minister->power <= 0) return;
  const double luck = army.story().random.unit();
  const double healed = std::min(getHurtSoldier(army), std::ceil(std::ceil(minister->power) * (5 + 5 * luck)));
  if (healed <= 0) return;
  setArmyRecover(army, healed);
  minister->report(fmt::format("使{}伤兵恢复{}人。", army->Name, healed));
}

void raiseMorale(Army army) {
  const auto minister = ministerFor(army, ministerCommand::raiseMorale);
  if (!minister || !army->isOut || minister->power <= 0) return;
  const double gain = std::ceil(minister->power);
  army.edit().Morale += gain;
  minister->report(fmt::format("使{}部队士气增加{}。", army->Name, gain));
}

}  // namespace

void refreshInfluenceAssistantEffect(Army army) {
  const Date date = army.story().date();
  if (date.isFstRoundOfMonth()) {
    teach(army, skillLesson);
    healWounded(army);
  } else if (date.isSecRoundOfMonth()) {
    raiseLoyalty(army);
    raiseMorale(army);
  } else {
    teach(army, formationLesson);
  }
}

bool refreshArmyBadge2InfluenceAssistant(Army army) {
  const auto minister = ministerFor(army, ministerCommand::grantBadges);
  if (!minister || !army->extra.army_badge.empty()) return false;
  const BadgeRow badge = army.story().random.pick(army.story().reference.army_badge);
  if (!badge.ID) return false;
  army.edit().extra.army_badge = {badge.ID};
  minister->report(fmt::format("帮助【{}】获得【{}】。", army->Name, badge.Name));
  return true;
}

double getFoodSavedByMinister(Army army, double food) {
  const auto minister = ministerFor(army, ministerCommand::saveRations);
  return minister ? std::min(food, std::ceil(food * getMathSQRT(minister->power) * 0.01)) : 0;
}

double saveFoodByMinister(Army army, double food) {
  const double saved = getFoodSavedByMinister(army, food);
  if (saved > 0)
    ministerFor(army, ministerCommand::saveRations)->report(fmt::format("使{}部队耗粮减少了{}石。", army->Name, saved));
  return saved;
}
