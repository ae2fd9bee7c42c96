#include "realm/world/city/level.hpp"

#include <algorithm>
#include <cmath>

#include "realm/world/city/place.hpp"
#include "store/story.hpp"

namespace {

constexpr double MAX_NEED_VALUE = 999999999;

// Null when the next level asks nothing of such a place, or there is none.
const LevelNeed* nextLevelNeed(City city) {
  return city.story().reference.city_level[getNextLevelID(city)].Need.find(city->LookID);
}

}  // namespace

bool canRise(City city) { return isAnyLook(city, {Look::mainCity, Look::fieldWorks}); }

double getBoom(City city) { return city->extra.boom; }

void setBoom(City city, double change) {
  if (isCity2Player(city)) city.edit().extra.boom += change;
}

void resetBoom(City city) { setBoom(city, -getBoom(city)); }

Id getNextLevelID(City city) {
  // By the weight of the present level. The highest level is the scenario's to give: no city grows into it.
  constexpr std::array<Id, 9> next{"L3"_id, "L4"_id, "L5"_id, "L6"_id, "L7"_id, "L8"_id, "L9"_id, Id(), Id()};
  return next[getValue2Level(city)];
}

bool isNeedOK(City city) {
  const bool isPlayers = isCity2Player(city);
  if (const LevelNeed* need = nextLevelNeed(city)) {
    if (city->People < need->people || city.DealValue() < need->zhili || city->ChengFang < need->chengfang)
      return false;
    if (isPlayers && getBoom(city) < need->boom) return false;
  }
  return !isPlayers || std::ranges::none_of(getNeed(city), [](const auto& need) { return need.second > 0; });
}

const Stock& getNeed(City city) { return city->extra.need; }

void setNextNeed(City city) {
  const LevelNeed* need = nextLevelNeed(city);
  city.edit().extra.need = need ? need->resource : Stock();
  city.edit().extra.need_condition = {};
}

void setNeed(City city, Id good, double change) {
  if (!isCity2Player(city) || std::isnan(change)) return;
  const double need = getNeed(city).count(good);
  city.edit().extra.need.add(good, std::clamp(std::ceil(need + change), 0.0, MAX_NEED_VALUE) - need);
}

void getNeedByBusiness(City city, const Stock& cargo) {
  for (const auto& [good, count] : cargo)
    if (count > 0) setNeed(city, good, -count);
}
