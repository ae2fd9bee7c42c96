#include "realm/affairs/events/officer_chart.hpp"

#include <algorithm>
#include <cmath>

#include "base/book.hpp"
#include "realm/world/common/questions.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/aptitudes.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/portrait.hpp"
#include "realm/world/officer/salary.hpp"
#include "realm/world/officer/whereabouts.hpp"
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
  double income = 0, ability = 0, credit = 0;
  double total() const { return income + ability + credit; }
};
Scores scoresOf(Hero hero) { return {scoreIncome(hero), scoreAbility(hero), scoreCredit(hero)}; }

Scores gainOf(Hero hero, const Scores& now) {
  const HeroExtra& before = hero->extra;
  if (before.history_ability <= 0) return {};  // who is scored for the first time has not grown
  const double ability = now.ability - before.history_ability;
  if (isNewInService(hero)) return {.ability = ability};
  return {now.income - before.history_income, ability, now.credit - before.history_credit};
}

struct Ranked {
  Hero hero;
  Scores now, gain;
};

news::ChartRow rowOf(const Ranked& one) {
  const auto& [hero, now, gain] = one;
  return {hero->ID,   hero.FullName(), getHeroIcon(hero), now.income, now.ability,
          now.credit, gain.income,     gain.ability,      gain.credit};
}

// What the last of those who have gained most has gained.
double leastGainShown(const std::vector<Ranked>& ranked) {
  std::vector<double> gains;
  for (const Ranked& one : ranked) gains.push_back(one.gain.total());
  const auto last = gains.begin() + std::min(news::Ranking::places, gains.size()) - 1;
  std::ranges::nth_element(gains, last, std::greater());
  return *last;
}

void rememberScores(Hero hero, const Scores& now) {
  HeroExtra& extra = hero.edit().extra;
  extra.history_income = now.income;
  extra.history_ability = now.ability;
  extra.history_credit = now.credit;
}

void rememberRank(const Ranked& one, std::size_t rank) {
  const auto& [hero, now, gain] = one;
  enter(hero.edit().extra.history_evaluate,
        {hero.story().round(), now.ability, now.credit, now.income, static_cast<double>(rank)},
        isHero2Player(hero) ? chartsOfOwn : chartsOfOthers);
}

bool isRanked(Hero hero) { return hero->isShow > 0 && isAdult(hero); }

}  // namespace

void takeFirstScores(StoryInfo& story) {
  for (Hero hero : getAllHero(story))
    if (isRanked(hero)) rememberScores(hero, scoresOf(hero));
}

void refreshHeroValueChart(StoryInfo& story) {
  if (!story.date().isLastRoundOfSeason()) return;
  std::vector<Ranked> ranked;
  for (Hero hero : getAllHero(story)) {
    if (!isRanked(hero)) continue;
    const Scores now = scoresOf(hero);
    ranked.push_back({hero, now, gainOf(hero, now)});
    rememberScores(hero, now);
  }
  if (ranked.empty()) return;
  std::ranges::stable_sort(ranked, std::greater(), [](const Ranked& one) { return one.now.total(); });
  const double leastGain = leastGainShown(ranked);
  news::Ranking ranking;
  for (std::size_t i = 0; i < ranked.size(); ++i) {
    rememberRank(ranked[i], i + 1);
    if (i < news::Ranking::places || ranked[i].gain.total() >= leastGain) ranking.chart.push_back(rowOf(ranked[i]));
  }
  addInformation(story, std::move(ranking));
}
