#include "realm/throne/rites/service_records.hpp"

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/city/statistics.hpp"
#include "realm/world/faction/faction.hpp"
#include "store/story.hpp"

namespace {

double sumOfValues(const CityYear& year) { return sumOfGovernance(year) + sumOfCulture(year); }
double sumOfMoney(const CityYear& year) { return year.fu + year.us + year.bm + year.tv; }

GovernorRecord compareYears(City city, const CityYear& first, const CityYear& last, double years) {
  const auto growth = [&](double CityYear::*figure, double usual) {
    return (last.*figure / (first.*figure > 0 ? first.*figure : usual) - 1) / years;
  };
  const auto multiple = [&](double (*sum)(const CityYear&)) {
    return sum(first) > 0 ? sum(last) / sum(first) / years : 1;
  };
  return {.governor = city.Leader(),
          .city = city,
          .years = years,
          .people = growth(&CityYear::p, 50000),
          .area = growth(&CityYear::a, 300000),
          .food = first.fv > 0 ? growth(&CityYear::fv, first.fv) : 1,
          .boom = growth(&CityYear::bo, 1000),
          .values = multiple(sumOfValues),
          .economy = multiple(sumOfMoney)};
}

}  // namespace

bool isMonthOfHonours(const StoryInfo& story) { return story.date().month() == 0; }

std::vector<std::pair<int, const CityYear*>> getYearsLatestFirst(City city) {
  std::vector<std::pair<int, const CityYear*>> years;
  for (const auto& [number, year] : getCityData(city)) years.emplace_back(toInt(parseNumber(number.text())), &year);
  std::ranges::stable_sort(years, std::greater(), [](const auto& year) { return year.first; });
  return years;
}

double sumOfGovernance(const CityYear& year) {
  return year.mz + year.ny + year.gy + year.sy + year.cf + year.za + year.ms + year.syu;
}

double sumOfCulture(const CityYear& year) {
  return year.ng + year.xm + year.gyi + year.js + year.wq + year.ys + year.jz + year.xs + year.zj + year.kh + year.hh +
         year.yx;
}

std::vector<GovernorRecord> getGovernorRecords(Influence faction) {
  const StoryInfo& story = faction.story();
  std::vector<GovernorRecord> records;
  for (const Area2Row& area : story.reference.area2) {
    const City city = story.cities[area.Capital];
    if (city->InfluenceID != faction->ID || city->AreaID != area.ID || !city.Leader()) continue;
    auto years = getYearsLatestFirst(city);
    const auto isHis = [&](const auto& year) { return year.second->lid == city.Leader()->ID; };
    if (years.size() < 2 || years[0].first != story.date().year() || !isHis(years[1])) continue;
    years.erase(years.begin());
    const auto his = filtered(years, isHis);
    if (his.size() >= 2)
      records.push_back(compareYears(city, *his.back().second, *his.front().second, static_cast<double>(his.size())));
  }
  return records;
}

std::vector<Army> getSeasonedArmies(Influence faction) {
  const int now = faction.story().round();
  return filtered(getInfluenceArmy(faction, {armyType::battle}),
                  [now](Army army) { return now - army->extra.edit_rounds.value_or(now) > roundsPerYear; });
}
