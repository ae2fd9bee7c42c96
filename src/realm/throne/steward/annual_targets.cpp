#include "realm/throne/steward/annual_targets.hpp"

#include "base/lists.hpp"
#include "realm/affairs/actions/corruption.hpp"
#include "realm/affairs/trade/trading_house.hpp"
#include "realm/world/city/granary.hpp"
#include "realm/world/city/harvest.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/city/statistics.hpp"
#include "realm/world/city/tax.hpp"
#include "realm/world/city/treasury.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/factions.hpp"
#include "store/story.hpp"

namespace {

struct Survey {
  Influence faction;
  bool isBase;
  std::vector<City> places = getInfluenceCity(faction), cities = getInfluenceCity(faction, Look::mainCity);

  // A year's running totals are held against the whole of the year before.
  double yearly(std::initializer_list<double CityYear::*> figures) const {
    const int year = isBase ? getYear(faction.story().round() - roundsPerYear) : faction.story().date().year();
    return sumOf(places, [&](City city) {
      return sumOf(figures, [&](double CityYear::*figure) { return getCityData2Value(city, year, figure); });
    });
  }
};

double areaCapitals(const Survey& of) { return sumOf(of.places, isCapital2Area); }

double fedPeople(const Survey& of) {
  constexpr double ampleDays = 400;
  return sumOf(of.cities, [](City city) { return getCityFoodDays(city) >= ampleDays ? double(city->People) : 0; });
}

double wealth(const Survey& of) {
  return of.faction->Money + sumOfTreasuries(of.places) + (of.isBase ? 0 : sumOf(of.places, getCityTradingTotalMoney));
}

double corruptShare(const Survey& of) {
  const double officers = std::max(1., double(getInfluenceHero(of.faction).size()));
  return roundTo(100 * double(getCorruptionCases(of.faction).size()) / officers, 1);
}

double development(const Survey& of) {
  return meanOf(of.cities, [](City city) { return city.DealValue() + city.CultureValue(); });
}

double standingAbroad(const Survey& of) {
  const auto others =
      filtered(getAllInfluence2Show(of.faction.story()), [&](Influence other) { return other != of.faction; });
  const Id self = of.faction->ID;
  const auto tie = [&](Influence other) {
    return isAttached2Influence(other, self) ? 5 : getLeague2Influence(other, self) == Tie::league ? 2 : 0;
  };
  return sumOf(others, tie) +
         3 * meanOf(others, [&](Influence other) { return getInfluenceFriendly2League(other, self); });
}

double revenue(const Survey& of) { return of.yearly({&CityYear::bm, &CityYear::fu, &CityYear::us, &CityYear::tv}); }

double rulingFamily(const Survey& of) {
  const Hero ruler = of.faction.Leader();
  if (!ruler) return 0;
  return double(3 * getCouple(ruler).size() + 5 * getChildren(ruler).size() +
                (ruler.Father() ? 10 + 2 * getBrother(ruler).size() : 0) + (ruler.Mother() ? 8 : 0));
}

double farmland(const Survey& of) {
  const auto landAndYield = [](City city) { return city->Area + getCityPerFoodWithoutTax(city) * getCityRipe(city); };
  return sumOf(of.places, landAndYield) / 100000 +
         meanOf(of.places, [](City city) { return city->NongYe + city->NongGeng; });
}

double foreignTrade(const Survey& of) { return of.yearly({&CityYear::tri, &CityYear::tre}); }

double publicWorks(const Survey& of) {
  return double(of.faction.story().config->rules.express_way.size()) +
         sumOf(of.places, [](City city) { return bool(city->extra.city_engineering); });
}

double economy(const Survey& of) { return sumOf(of.places, getCityPerWithoutTax) + sumOf(of.cities, getBoom); }

double talent(const Survey& of) {
  return meanOf(getInfluenceHero(of.faction), [](Hero hero) {
    return getHeroTotal(hero) + double(10 * getHeroSkill(hero).size() + 6 * hero->extra.formation.size());
  });
}

struct Target {
  double (*measure)(const Survey&);
  TargetTest test;
  double goals[4];  // by level, as are the texts
  std::string_view texts[4];
};
using enum TargetTest;
// clang-format off
constexpr Target ARRAY_ANNUAL_TARGET[annualTargetCount] = {
    {areaCapitals,   gain,    {0, 1, 3, 5},     {"不比当前数量少", "增加1个", "增加3个", "增加5个"}},
    {fedPeople,      growth,  {0, 5, 10, 20},   {"不比当前数量少", "增加5%", "增加10%", "增加20%"}},
    {wealth,         growth,  {0, 8, 16, 24},   {"不比当前数量少", "增加8%", "增加16%", "增加24%"}},
    {corruptShare,   ceiling, {5, 1, 0.3, 0.1}, {"占官员数的5%", "占官员数的1%", "占官员数的0.3%", "占官员数的0.1%"}},
    {development,    growth,  {0, 3, 5, 10},    {"不比当前数量少", "增加3%", "增加5%", "增加10%"}},
    {standingAbroad, growth,  {0, 1, 3, 5},     {"不比当前数量少", "增加1%", "增加3%", "增加5%"}},
    {revenue,        growth,  {0, 5, 8, 16},    {"不是负数", "增加5%", "增加8%", "增长16%"}},
    {rulingFamily,   growth,  {0, 1, 3, 5},     {"不比当前数量少", "增加1%", "增加3%", "增长5%"}},
    {farmland,       growth,  {0, 3, 5, 10},    {"不比当前数量少", "增加3%", "增加5%", "增长10%"}},
    {foreignTrade,   growth,  {0, 3, 5, 10},    {"不是负数", "增加3%", "增加5%", "增长10%"}},
    {publicWorks,    gain,    {0, 2, 5, 10},    {"不比当前数量少", "增加2个", "增加5个", "增加10个"}},
    {economy,        growth,  {0, 3, 6, 12},    {"不比当前数量少", "增加3%", "增加6%", "增加12%"}},
    {talent,         growth,  {0, 2, 5, 8},     {"不比当前数量少", "增加2%", "增加5%", "增加8%"}}};
// clang-format on

bool isKind(int kind) { return kind >= 1 && kind <= annualTargetCount; }
int levelOf(Influence faction, int kind) { return static_cast<int>(getInfluenceAnnualTargetLevel(faction, kind)); }

double progressOf(TargetTest test, double base, double measure) {
  if (test == ceiling) return measure;
  if (test == gain) return measure - base;
  if (base <= 0) return measure > 0 ? 100 : 0;
  return roundHalfUp(100 * (measure - base) / base);
}

}  // namespace

TargetLevel getInfluenceAnnualTargetLevel(Influence faction, int kind) {
  const int level = isKind(kind) ? toInt(faction->extra.annual_target[kind - 1].level) : 0;
  return level >= 1 && level <= 3 ? static_cast<TargetLevel>(level) : TargetLevel::flat;
}

void setInfluenceAnnualTargetLevel(Influence faction, int kind, TargetLevel level) {
  if (isKind(kind)) faction.edit().extra.annual_target[kind - 1].level = static_cast<int>(level);
}

std::string_view getInfluenceAnnualTargetText(Influence faction, int kind) {
  return isKind(kind) ? ARRAY_ANNUAL_TARGET[kind - 1].texts[levelOf(faction, kind)] : "";
}

TargetTest getAnnualTargetTest(int kind) { return isKind(kind) ? ARRAY_ANNUAL_TARGET[kind - 1].test : growth; }

int getMainLevel2InfluenceAnnualTarget(Influence faction) {
  int points = 0;
  for (int kind = 1; kind <= annualTargetCount; ++kind) points += 1 << levelOf(faction, kind);
  return points > 6 * annualTargetCount ? 3 : points > 3 * annualTargetCount ? 2 : 1;
}

double measureAnnualTargetBase(Influence faction, int kind) {
  if (!isKind(kind)) return 0;
  const Target& target = ARRAY_ANNUAL_TARGET[kind - 1];
  const double measure = target.measure({faction, true});
  return target.test == ceiling ? measure : std::ceil(measure);
}

void confirmAnnualTargets(Influence faction) {
  for (int kind = 1; kind <= annualTargetCount; ++kind) {
    const Target& target = ARRAY_ANNUAL_TARGET[kind - 1];
    const int level = levelOf(faction, kind);
    const double base = target.test == ceiling ? target.goals[level] / 100 : measureAnnualTargetBase(faction, kind);
    faction.edit().extra.annual_target[kind - 1] = {double(level), base};
  }
}

void stopAnnualTargets(Influence faction) { faction.edit().extra.stop_annual_target = 1; }

std::vector<news::TargetStanding> getAnnualTargetStandings(Influence faction) {
  const Survey survey{faction, false};
  std::vector<news::TargetStanding> standings;
  for (int kind = 1; kind <= annualTargetCount; ++kind) {
    const Target& target = ARRAY_ANNUAL_TARGET[kind - 1];
    const double base = faction->extra.annual_target[kind - 1].value, measure = target.measure(survey);
    const double progress = progressOf(target.test, base, measure), goal = target.goals[levelOf(faction, kind)];
    standings.push_back({base, measure, progress, goal, target.test == ceiling ? progress <= goal : progress >= goal});
  }
  return standings;
}

std::vector<TargetEntry> getInfluenceAnnualTargetRecords(Influence faction) {
  std::vector<TargetEntry> records = faction->extra.annual_target_record;
  std::ranges::stable_sort(records, std::greater(), &TargetEntry::r);
  return records;
}
