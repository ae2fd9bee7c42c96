#include "realm/throne/officer/hiring.hpp"

#include <fmt/format.h>

#include <cmath>

#include "realm/affairs/actions/examination.hpp"
#include "realm/affairs/computer/generated_officers.hpp"
#include "realm/affairs/errands/errands.hpp"
#include "realm/affairs/governing/winning_over.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/comments.hpp"
#include "realm/world/officer/estates.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/new_officer.hpp"
#include "realm/world/officer/officials.hpp"
#include "realm/world/officer/persuasion.hpp"
#include "realm/world/officer/roster.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/actions.hpp"

namespace {

constexpr int candidatesPerPlace = 2;

// Not yet anybody's man, and not yet judged: that comes when he is taken on.
HeroRow makeCandidate(City city) {
  const auto calling = static_cast<Calling>(toInt(city.story().random.randomNumber(0, 3)));
  HeroRow row = makeHero2GiveFriendly(city, calling);
  const Hero hero(&row);
  const std::string appraisal = getNewHeroIntroduction(hero);
  if (row.Introduction.ends_with(appraisal)) row.Introduction.resize(row.Introduction.size() - appraisal.size());
  row.extra.influence.clear();
  setSimpleHero(hero);
  return row;
}

void teach(Hero pupil, const HeroEnrolment& order) {
  constexpr double meritOfTeaching = 15;
  Random& random = pupil.story().random;
  for (Attribute attribute : allAttributes)
    addAttribute(pupil, attribute, std::ceil(order.lessonIn(attribute) * random.range(0.8, 1.2)));
  for (Id skill : getHeroSkill2(order.teacher))
    if (random.chance(0.5)) addSkill(pupil, skill);
  pupil.edit().Introduction += "经" + order.teacher.FullName() + "教导成才。";
  order.teacher.edit().Credit += meritOfTeaching;
  markUsed(order.teacher);
}

Hero enrol(const HeroRow& candidate, const HeroEnrolment& order) {
  const Hero hero = addHero(candidate);
  const City city = order.city;
  initHeroNewSkill(hero);
  setOrigin(hero, Origin::selection);
  if (order.teacher) teach(hero, order);
  hero.edit().Introduction +=
      "成为了" + city.influence()->InfluenceName + "政权的一员。" + getNewHeroIntroduction(hero);
  hero.edit().SoloID = getHeroNewSolo(hero);
  addExtraContent2NewHero(hero, city->ID);
  setInfluence(hero, HeroIdentity::official, city->InfluenceID, city->ID);
  return hero;
}

}  // namespace

int getSelectionLimit(Influence faction) {
  const std::size_t cities = getInfluenceCity(faction, Look::mainCity).size();
  return cities >= 10 ? 5 : cities >= 8 ? 4 : cities >= 5 ? 3 : 2;
}

std::vector<Hero> HeroSelection::promoters() const {
  return fittestFirst(getIdleOfficials(city), Attribute::knowledge);
}

std::string HeroSelection::whyNotHere() const {
  return refuseIf(city.influence()->extra.select_genius > 0, "本季已举行选拔。");
}

std::string HeroSelection::why() const {
  return firstOf({whyNotHere(), whyNotAmong(promoter, promoters(), whyNobodyIsIdle(city))});
}

Price HeroSelection::price() const {
  const int limit = getSelectionLimit(city.influence());
  return {.gain = fmt::format("可得{}名人选，从中录用至多{}人", limit * candidatesPerPlace, limit)};
}

std::string HeroSelection::apply() {
  found.clear();
  std::vector<Id> faces;
  for (int left = getSelectionLimit(city.influence()) * candidatesPerPlace; left > 0; --left) {
    found.push_back(makeCandidate(city));
    tellApart(Hero(&found.back()), faces);
  }
  city.influence().edit().extra.select_genius = 1;
  markUsed(promoter);
  return "";
}

std::vector<Hero> HeroEnrolment::teachers() const {
  const auto worth = [this](Hero hero) {
    const HeroEnrolment taught{.city = city, .teacher = hero};
    return sumOf(allAttributes, [&](Attribute attribute) { return taught.lessonIn(attribute); });
  };
  return fittestFirst(filtered(getCityHero2Offical(city), [](Hero hero) { return !hero->isAction; }), worth);
}

double HeroEnrolment::lessonIn(Attribute attribute) const {
  if (!teacher) return 0;
  const double gift = 0.03 * isHaveSkill(teacher, heroSkill::benevolence) +
                      0.02 * isHaveSkill(teacher, heroSkill::winHearts) +
                      0.01 * isHaveSkill(teacher, heroSkill::eloquence);
  const double drill = isOneOf(attribute, {Attribute::control, Attribute::power}) ? 0.05 : 0;
  return getAttribute(teacher, attribute) * (drill + gift);
}

std::string HeroEnrolment::why() const {
  const int limit = getSelectionLimit(city.influence());
  return firstOf({refuseIf(std::ssize(picked) > limit, fmt::format("最多只能选择{}名人才。", limit)),
                  refuseIf(picked.empty() || !city.influence(), "请选择合适的人才。"),
                  teacher ? whyNotAmong(teacher, teachers()) : ""});
}

std::string HeroEnrolment::apply() {
  setRecord(teacher, HeroRecord::talentsTaught, 1, double(picked.size()));
  setRecord(promoter, HeroRecord::talentsRecommended, 1, double(picked.size()));
  for (const HeroRow& candidate : picked) enrolled.push_back(enrol(candidate, *this));
  return "主公，吾必鞠躬尽瘁，死而后已！";
}

std::vector<Hero> HeroEnrolment::drawFortunate() const {
  return filtered(std::array{promoter, teacher}, [this](Hero hero) { return hero && drawFortune(hero, city); });
}

std::string ExaminationPreparation::why() const {
  return firstOf({refuseIf(faction->extra.open_examination > 0, "科举已开。"),
                  refuseIf(bool(findAction(faction, actionStyle::examination)), "科举正在筹备。"),
                  whyNoExaminations(faction)});
}

Price ExaminationPreparation::price() const { return {.gain = "下旬起以科举取士，不再按季选拔"}; }

std::string ExaminationPreparation::apply() const {
  addAction(faction.story(), actionStyle::examination, 0, encode(ExaminationPlan{faction->ID}));
  return "已下令筹备科举。";
}

std::vector<Hero> EmployHero::targets() const {
  std::vector<Hero> heroes = getCityHero2Simple(city);
  for (Hero prisoner : getCityHero2Prisoner(city))
    if (prisoner.influence() != city.influence() && prisoner.influence().Leader() != prisoner)
      heroes.push_back(prisoner);
  return fittestFirst(filtered(heroes, std::not_fn(isTempHero)), getHeroTotal);
}

std::vector<Hero> EmployHero::speakers() const {
  return fittestFirst(getIdleOfficials(city), [this](Hero envoy) { return -getResistance(envoy, target); });
}

std::string EmployHero::why() const {
  return firstOf({whyNotAmong(target, targets(), "本城没有可招揽的闲士或囚犯。"),
                  whyNotAmong(envoys, speakers(), whyNobodyIsIdle(city), mostEnvoys)});
}

Price EmployHero::price() const {
  if (!target || envoys.empty()) return {};
  const Odds odds = getOdds(target, envoys);
  return {.gain = odds.words, .outlook = odds.outlook};
}

std::string EmployHero::apply() const { return callToService(city, target, envoys); }

std::string callToService(City city, Hero target, const std::vector<Hero>& envoys) {
  markUsed(envoys);
  for (Hero envoy : envoys) {
    if (getAdvisePrisonerSuccessful(envoy, target) >= 0) {
      swayTowardsRuler(envoy, target);
      continue;
    }
    setInfluence(target, HeroIdentity::official, city->InfluenceID, city->ID);
    setRecord(envoy, HeroRecord::peopleWonOver, 1, 1);
    envoy.edit().Credit += std::ceil(getHeroTotal(target) / 10);
    return "【" + target.FullName() + "】愿效犬马之劳。";
  }
  return "【" + target.FullName() + "】不为所动。";
}

Odds getOdds(Hero target, const std::vector<Hero>& envoys) {
  double failing = 1;
  for (Hero envoy : envoys) {
    if (isEnermyInfluence(target, envoy->InfluenceID)) return {"此人与我方有仇，断不肯从", Outlook::poor};
    failing *= 1 - getPersuasionChance(envoy, target);
  }
  if (failing == 0) return {"十拿九稳", Outlook::good};
  if (failing == 1) return {"眼下难以说动；多加劝说，或可使其回心转意", Outlook::poor};
  return {"有望说动，尚无十足把握", Outlook::plain};
}
