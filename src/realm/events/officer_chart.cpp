#include "realm/events/officer_chart.hpp"

#include <algorithm>
#include <cmath>

#include "base/book.hpp"
#include "realm/common/questions.hpp"
#include "realm/officer/affinity.hpp"
#include "realm/officer/aptitudes.hpp"
#include "realm/officer/attributes.hpp"
#include "realm/officer/identity.hpp"
#include "realm/officer/salary.hpp"
#include "realm/officer/whereabouts.hpp"
#include "store/ahead.hpp"
#include "store/officers.hpp"
#include "store/story.hpp"

namespace {

// Thousands are ranked, and all go into every save: only the player's officers remember ten years.
constexpr std::size_t chartsOfOwn = 40, chartsOfOthers = 4;

double scoreAbility(Hero hero) {
  const auto lore = static_cast<double>(5 * hero->extra.skill.size() + 3 * hero->extra.formation.size());
  return std::ceil(2 * getHeroTotal(hero) + lore + std::cbrt(getTotalPractice(hero)));
}

double scoreIncome(Hero hero) {
  const double realm = isLeader2Influence(hero) ? 10 * hero.influence()->Famous : 0;
  return std::ceil(getTotalIncome(hero) + getMathSQRT(hero->ArmyCount) + hero->Honor) + realm;
}

double scoreCredit(Hero hero) {
  const double afield = getCity2Position(hero) ? 0 : 500;
  const double standing = isLeader2Influence(hero) ? 3000 : 10 * getFriendlyDValue2(hero, hero.influence().Leader());
  return std::ceil(10 * getMathSQRT(hero->Credit)) + afield + standing;
}

// Pay and standing come with a new lord, whatever a man has done.
bool isNewInService(Hero hero) {
  const std::vector<ServiceEntry>& service = hero->extra.influence;
  return !service.empty() && service.back().r >= hero.story().round() - roundsPerSeason;
}

struct Scores {
  double income, ability, credit;
  double total() const { return income + ability + credit; }
};
Scores scoresOf(Hero hero) { return {scoreIncome(hero), scoreAbility(hero), scoreCredit(hero)}; }

news::ChartRow rowOf(Hero hero, const Scores& now) {
  news::ChartRow row{hero->ID, hero.FullName(), hero->ThumbPath.text(), now.income, now.ability, now.credit};
  const HeroExtra& before = hero->extra;
  if (before.history_ability <= 0) return row;  // who is scored for the first time has not grown
  row.hero_ability2 = now.ability - before.history_ability;
  if (isNewInService(hero)) return row;
  row.hero_income2 = now.income - before.history_income;
  row.hero_credit2 = now.credit - before.history_credit;
  return row;
}

void rememberScores(Hero hero, const Scores& now) {
  HeroExtra& extra = hero.edit().extra;
  extra.history_income = now.income;
  extra.history_ability = now.ability;
  extra.history_credit = now.credit;
}

void remember(Hero hero, const Scores& now, double rank) {
  rememberScores(hero, now);
  HeroExtra& extra = hero.edit().extra;
  enter(extra.history_evaluate, {hero.story().round(), now.ability, now.credit, now.income, rank},
        isHero2Player(hero) ? chartsOfOwn : chartsOfOthers);
}

bool isRanked(Hero hero) { return hero->isShow > 0 && isAdult(hero); }

}  // namespace

void takeFirstScores(StoryInfo& story) {
  for (Hero hero : Ahead(getAllHero(story)))
    if (isRanked(hero)) rememberScores(hero, scoresOf(hero));
}

void refreshHeroValueChart(StoryInfo& story) {
  if (!story.date().isLastRoundOfSeason()) return;
  std::vector<std::pair<Hero, Scores>> ranked;
  for (Hero hero : Ahead(getAllHero(story)))
    if (isRanked(hero)) ranked.emplace_back(hero, scoresOf(hero));
  if (ranked.empty()) return;
  std::ranges::stable_sort(ranked, std::greater(), [](const auto& one) { return one.second.total(); });
  news::Ranking ranking;
  ranking.chart.reserve(ranked.size());
  for (const auto& [hero, now] : ranked) {
    ranking.chart.push_back(rowOf(hero, now));
    remember(hero, now, static_cast<double>(ranking.chart.size()));
  }
  addInformation(story, std::move(ranking));
}
