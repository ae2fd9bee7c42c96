#include "realm/affairs/governing/courses.hpp"

#include <cmath>

#include "base/lists.hpp"
#include "realm/world/city/academy.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/skills.hpp"

namespace {

using namespace heroAmbition;
using namespace heroQuality;

struct Course {
  GraduateProspect base;
  std::array<double, 7> needs;  // in the order of DATA_LEARNING()
};

const std::vector<Id> steadyMen{loyal, selfish, righteous}, allMen{loyal, wavering, selfish, righteous, treacherous};

// clang-format off
const std::array<Course, courseCount> courses{{
    {{{60, 30, 50, 30},  6,  4,  2, 50, {minister, content},           steadyMen},          {10,  5, 1,  1, 8,  1, 12}},
    {{{60, 50, 30, 30}, 10,  2,  0, 40, {minister, content},           steadyMen},          {10,  5, 1,  1, 6,  1, 12}},
    {{{10, 10, 60, 80},  0,  2,  8, 30, {content, selfless, hermit},   allMen},             {20, 10, 5,  3, 1,  3, 24}},
    {{{10, 10, 75, 75},  2,  6,  4, 20, {minister, content, selfless}, steadyMen},          {20, 10, 4,  4, 1,  4, 24}},
    {{{20, 10, 85, 65},  0,  8,  2, 10, {content, selfless},           {loyal, righteous}}, {25, 15, 4,  5, 4,  6, 32}},
    {{{ 5,  5, 90, 45},  0, 12,  2, 50, {selfless, hermit},            allMen},             {30, 20, 3,  8, 3, 10, 36}},
    {{{ 5,  5, 50, 90},  0,  2, 12, 40, {selfless, hermit},            steadyMen},          {40, 30, 8,  8, 3, 10, 36}},
    {{{20, 20, 50, 40},  0, 16, 12, 30, {hermit},                      {righteous}},        {20, 10, 5, 12, 1,  8, 36}}}};
// clang-format on

// What one of the staff hands on to the pupils.
struct Post {
  Hero (*holder)(City);
  std::array<double, 4> attributes;  // how much of each
  bool battle, intelligence, manage, devotion;
  std::vector<Id> ambitions, qualities;
};

Hero governorOf(City academy) { return academy.Leader(); }

// clang-format off
const Post posts[] = {
    {governorOf,        {1,   1,   1,   1},   true,  true,  true,  true,  {minister, content},           steadyMen},
    {LearningDoctor,    {0,   0,   0.5, 0.5}, false, false, false, false, {minister, content},           steadyMen},
    {LearningMaster,    {0,   0,   0,   0},   false, false, true,  true,  {content, selfless, hermit},   allMen},
    {LearningSupervise, {0.5, 0,   0,   0.5}, false, true,  false, false, {minister, content, selfless}, steadyMen},
    {LearningOfficer,   {0.5, 0.5, 0,   0},   true,  false, false, false, {content, selfless},           {loyal, righteous}}};
// clang-format on

const Course* getCourse(City academy) {
  const int number = toInt(academy->extra.learning_type);
  return academy.isMatchCityLook(Look::academy) && number > 0 ? &courses[static_cast<std::size_t>(number - 1)]
                                                              : nullptr;
}

template <class Family> double getTeaching(Hero teacher, const Family& family) {
  return std::ceil(getMathSQRT(sumOf(teacher->extra.skill, [&](Id skill) { return contains(family, skill) ? 1 : 0; })));
}

void addTeacher(GraduateProspect& prospect, const Post& post, Hero teacher) {
  for (Attribute attribute : allAttributes) {
    const int i = indexOf(attribute);
    prospect.attributes[i] += std::ceil(post.attributes[i] * getMathSQRT(getAttribute(teacher, attribute)));
  }
  if (post.battle) prospect.battleSkills += getTeaching(teacher, HERO_SKILL_BATTLE);
  if (post.intelligence) prospect.intelligenceSkills += getTeaching(teacher, HERO_SKILL_INTELLIGENCE);
  if (post.manage) prospect.manageSkills += getTeaching(teacher, HERO_SKILL_MANAGE);
  if (post.devotion) {
    const double nearer = std::ceil(getMathSQRT(getFriendlyDValue(teacher, teacher.influence().Leader())));
    prospect.friendly = std::max(0.0, prospect.friendly - nearer);
  }
  for (Id ambition : post.ambitions) addOnce(prospect.ambitions, ambition);
  for (Id quality : post.qualities) addOnce(prospect.qualities, quality);
}

// What the place itself teaches, by its culture, repute and level.
void addTradition(GraduateProspect& prospect, City academy) {
  const auto root = [](double value) { return getMathSQRT(value); };
  const std::array culture{root(academy->JunShi), root(academy->WuQi), root(academy->XueShu) + root(academy->YiShu),
                           root(academy->XueShu) + root(academy->KaiHua)};
  for (std::size_t i = 0; i < culture.size(); ++i)
    prospect.attributes[i] += std::ceil((culture[i] + root(academy->ShengYu)) / 10 + root(getCityLevelValue(academy)));
}

}  // namespace

double getHeroCount2Learning(City academy) {
  const Influence faction = academy.influence();
  if (!getCourse(academy) || !faction) return 0;
  const double staff = sumOf(posts, [&](const Post& post) { return post.holder(academy) ? 1 : 0; });
  const double renown = getMathSQRT(academy->XueShu + faction->Famous + academy->ShengYu);
  return std::ceil(std::sqrt(1 + renown * (0.1 + 0.01 * staff)));
}

GraduateProspect getProspect2Learning(City academy) {
  const Course* course = getCourse(academy);
  if (!course) return {};
  GraduateProspect prospect = course->base;
  addTradition(prospect, academy);
  for (const Post& post : posts)
    if (const Hero teacher = post.holder(academy)) addTeacher(prospect, post, teacher);
  return prospect;
}

void resetSpeciality2Learning(City academy, double graduates) {
  if (!academy.isMatchCityLook(Look::academy)) return;
  Stock& needs = academy.edit().extra.learning_resource = {};
  const Course* course = getCourse(academy);
  if (!course) return;
  const std::vector<Id> names = DATA_LEARNING().names();
  for (std::size_t i = 0; i < names.size(); ++i)
    needs.add(names[i], std::ceil(getMathSQRT(graduates)) * course->needs[i]);
}

double getLackSpecialityCount2City(City academy, Id need) {
  return academy.isMatchCityLook(Look::academy) ? std::max(0.0, academy->extra.learning_resource.count(need)) : 0;
}

double getLackSpecialityCount2Influence(City academy, Id need) {
  if (!academy.influence()) return 0;
  return sumOf(getInfluenceCity(academy.influence(), Look::academy),
               [&](City other) { return getLackSpecialityCount2City(other, need); });
}

bool isDone2Learning(City academy) {
  return getCourse(academy) &&
         std::ranges::none_of(academy->extra.learning_resource, [](const auto& need) { return need.second > 0; });
}
