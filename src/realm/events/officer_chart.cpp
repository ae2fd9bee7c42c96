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

news::ChartRow score(Hero hero) {
  news::ChartRow row{hero->ID,          hero.FullName(),    hero->ThumbPath.text(),
                     scoreIncome(hero), scoreAbility(hero), scoreCredit(hero)};
  const HeroExtra& before = hero->extra;
  if (before.history_ability <= 0) return row;  // who is scored for the first time has not grown
  row.hero_ability2 = row.hero_ability - before.history_ability;
  if (isNewInService(hero)) return row;
  row.hero_income2 = row.hero_income - before.history_income;
  row.hero_credit2 = row.hero_credit - before.history_credit;
  return row;
}

void rememberScores(Hero hero, const news::ChartRow& row) {
  HeroExtra& extra = hero.edit().extra;
  extra.history_income = row.hero_income;
  extra.history_ability = row.hero_ability;
  extra.history_credit = row.hero_credit;
}

void remember(Hero hero, const news::ChartRow& row, double rank) {
  rememberScores(hero, row);
  HeroExtra& extra = hero.edit().extra;
  enter(extra.history_evaluate, {hero.story().round(), row.hero_ability, row.hero_credit, row.hero_income, rank},
        isHero2Player(hero) ? chartsOfOwn : chartsOfOthers);
}

bool isRanked(Hero hero) { return hero->isShow > 0 && isAdult(hero); }

}  // namespace

void takeFirstScores(StoryInfo& story) {
  for (Hero hero : Ahead(getAllHero(story)))
    if (isRanked(hero)) rememberScores(hero, score(hero));
}

void refreshHeroValueChart(StoryInfo& story) {
  if (!story.date().isLastRoundOfSeason()) return;
  std::vector<news::ChartRow> scored;
  for (Hero hero : Ahead(getAllHero(story)))
    if (isRanked(hero)) scored.push_back(score(hero));
  if (scored.empty()) return;
  // Thousands of long rows are moved only once, to their places.
  std::vector<std::pair<double, news::ChartRow*>> order;
  for (news::ChartRow& row : scored) order.emplace_back(row.total_chart(), &row);
  std::ranges::stable_sort(order, std::greater(), &std::pair<double, news::ChartRow*>::first);
  news::Ranking ranking;
  ranking.chart.reserve(order.size());
  for (const auto& [total, row] : order) ranking.chart.push_back(std::move(*row));
  double rank = 0;
  for (const news::ChartRow& row : ranking.chart) remember(story.heroes[row.hero], row, ++rank);
  addInformation(story, std::move(ranking));
}
