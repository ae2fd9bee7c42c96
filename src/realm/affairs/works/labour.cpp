#include "realm/affairs/works/labour.hpp"

#include <algorithm>
#include <cmath>

#include "base/lists.hpp"
#include "realm/affairs/actions/corvee.hpp"
#include "realm/world/city/households.hpp"
#include "realm/world/city/neighbours.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/common/action_styles.hpp"
#include "store/actions.hpp"
#include "store/story.hpp"

namespace {

// The labourers that each of a faction's great works calls for, by its event.
constexpr std::pair<Id, double> DATA_FARMER[] = {
    {"E14"_id, 600000}, {"E15"_id, 80000},  {"E16"_id, 180000}, {"E17"_id, 20000},  {"E18"_id, 2000},
    {"E19"_id, 8000},   {"E20"_id, 400000}, {"E21"_id, 50000},  {"E22"_id, 50000},  {"E23"_id, 5000},
    {"E24"_id, 20000},  {"E25"_id, 3000},   {"E26"_id, 10000},  {"E27"_id, 1000},   {"E28"_id, 300},
    {"E34"_id, 8000},   {"E35"_id, 800},    {"E36"_id, 8000},   {"E37"_id, 1000},   {"E38"_id, 60000},
    {"E39"_id, 3000},   {"E40"_id, 16000},  {"E41"_id, 3600},   {"E42"_id, 24000},  {"E43"_id, 5600},
    {"E44"_id, 36000},  {"E45"_id, 7200},   {"E46"_id, 18000},  {"E47"_id, 2400},   {"E48"_id, 16000},
    {"E49"_id, 4000},   {"E50"_id, 48000},  {"E51"_id, 9600},   {"E52"_id, 48000},  {"E53"_id, 12000},
    {"E54"_id, 56000},  {"E55"_id, 18000},  {"E56"_id, 36000},  {"E57"_id, 12000},  {"E58"_id, 48000},
    {"E59"_id, 18000},  {"E63"_id, 180000}, {"E64"_id, 48000},  {"E65"_id, 120000}, {"E66"_id, 36000},
    {"E67"_id, 18000},  {"E68"_id, 4800},   {"E69"_id, 36000},  {"E70"_id, 320},    {"E71"_id, 18000},
    {"E72"_id, 7200},   {"E73"_id, 12000},  {"E74"_id, 6000},   {"E75"_id, 12000},  {"E76"_id, 8000},
    {"E77"_id, 64000},  {"E78"_id, 18000},  {"E79"_id, 36000},  {"E80"_id, 12000},  {"E81"_id, 12000},
    {"E82"_id, 3200},   {"E83"_id, 36000},  {"E84"_id, 9600},   {"E85"_id, 8000},   {"E86"_id, 4800},
    {"E87"_id, 18000},  {"E88"_id, 480},    {"E89"_id, 32000},  {"E90"_id, 12000},  {"E91"_id, 96000},
    {"E92"_id, 24000},  {"E93"_id, 12000},  {"E94"_id, 2400},   {"E95"_id, 36000},  {"E96"_id, 12000},
    {"E97"_id, 24000},  {"E98"_id, 9600},   {"E99"_id, 160000}, {"E100"_id, 24000}};

struct Share {
  const InfluenceEventRow* work;
  double labourers;
};

// The works of its faction that involve the city; their labourers are divided evenly among their cities.
std::vector<Share> sharesOf(City city) {
  std::vector<Share> shares;
  for (Id event : city.influence()->Events) {
    const auto* labour = std::ranges::find(DATA_FARMER, event, &std::pair<Id, double>::first);
    const InfluenceEventRow& work = city.story().reference.influence_event[event];
    if (labour == std::end(DATA_FARMER) || !contains(work.AchievementCity, city->ID)) continue;
    shares.push_back({&work, std::trunc(labour->second / static_cast<double>(work.AchievementCity.size()))});
  }
  return shares;
}

}  // namespace

double getPeople2BuildingEvent(City city) {
  return std::trunc(10 * city->extra.household_big + 0.2 * getCityFarmer(city) + 0.1 * city->extra.household_farm);
}

double getPeople2BuildingAction(City city) {
  const auto sites =
      std::ranges::count_if(getNearCity(city), [](City other) { return other.isMatchCityLook(Look::minorPlace); });
  return static_cast<double>(sites) * getPeople2BuildingEvent(city);
}

double getMovePeople2BuildingEvent(City city) {
  if (!isCity2Player(city)) return 0;
  return sumOf(getCityActions(city, {actionStyle::corvee}),
               [](Action march) { return decode<Corvee>(march->Content).people; });
}

double getNowPeople2BuildingEvent(City city) {
  if (!isCity2Influence(city)) return 0;
  double people = 0;
  if (city->NongGeng > 0 && city->WuQi > 0)
    people = std::trunc((city->ChengFang + city->MinSheng) * std::sqrt(getValue2Level(city)) +
                        city->NongYe / city->NongGeng * std::sqrt(city->Area) + city->ArmyCount / city->WuQi);
  for (const Share& share : sharesOf(city)) people += share.labourers;
  return people;
}

std::vector<std::string> getName2BuildingEvent(City city) {
  std::vector<std::string> names;
  for (const Share& share : sharesOf(city)) names.push_back(share.work->Event);
  return names;
}

std::vector<Action> getWorksLongerThan(Influence faction, double days) {
  // A building site names only its team.
  const auto getBuilder = [](Action work) {
    return work->influence ? work->influence : Id(work.story().armies[work->army]->InfluenceID);
  };
  return filtered(
      getAction2Styles(faction.story(), {actionStyle::newPlace, actionStyle::engineering, actionStyle::expressWay}),
      [&](Action work) { return work->Days > days && getBuilder(work) == faction->ID; });
}
