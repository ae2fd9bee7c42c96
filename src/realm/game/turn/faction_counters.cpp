#include "realm/game/turn/faction_counters.hpp"

#include "base/lists.hpp"
#include "realm/affairs/actions/books.hpp"
#include "realm/affairs/treasury/food_supply.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/food.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/faction/scores.hpp"
#include "realm/world/officer/character.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

namespace {

void clearSeasonCounters(InfluenceExtra& counters) { counters.select_genius = counters.adopt_child = 0; }

void clearYearCounters(InfluenceExtra& counters) {
  counters.food_business_count = counters.training = counters.select_genius2 = counters.water_project = 0;
  counters.calendar_effect = -1;
}

double getRealmFame(Influence faction) {
  const std::vector<City> cities = getInfluenceCity(faction, Look::mainCity);
  const double loyalty = std::trunc(meanOf(cities, [](City city) { return city->MinZhong; }));
  const double monuments = getInfluenceCity(faction, Look::monument).size();
  return getMathSQRT(getPeopleCount(faction)) * loyalty / 5000 + 5.0 * cities.size() + 2 * monuments;
}

double getRulerFame(Hero ruler) {
  return 2 * getMathSQRT(ruler->Credit) + 20 * isHaveSkill(ruler, heroSkill::benevolence) +
         10 * isHaveSkill(ruler, heroSkill::divination) + byTrait(ruler->extra.quality, {10, -50, 0, -30, -50}) +
         byTrait(ruler->extra.ambition, {-20, -10, 0, 10, 20});
}

}  // namespace

void refreshInfluenceInfo(Influence faction) {
  InfluenceRow& row = faction.edit();
  row.AllArmyCount = getArmyCount(faction);
  refreshFoodPrice(faction);
  refreshUseFoodPerDay(faction);

  const Date date = faction.story().date();
  row.extra.food_business = 0;
  if (date.isFstRoundOfMonth()) row.extra.pact = 0;
  if (date.isFstRoundOfSeason()) clearSeasonCounters(row.extra);
  if (date.isFstRoundOfYear()) {
    clearYearCounters(row.extra);
    row.extra.palace_examination = 0;
  }
}

void resetInfluenceProperty(Influence faction) {
  InfluenceExtra& counters = faction.edit().extra;
  counters.food_business = 0;
  counters.counsellor_function.clear();
  clearSeasonCounters(counters);
  clearYearCounters(counters);
}

void refreshInfluenceFamous(Influence faction) {
  constexpr double fameOfRank[] = {640, 480, 360, 240, 180, 150, 120, 80, 50, 30, 20, 0};
  const Hero ruler = faction.Leader();
  if (!ruler) return;
  auto& fame = faction.edit().Famous;
  fame = std::ceil(getRealmFame(faction) + getRulerFame(ruler));
  if (const int level = getInfluenceLevel(faction->StyleID); level > 0) fame += fameOfRank[level - 1];
  for (Id book : faction->extra.influence_book)
    fame += decode<BookEffect>(faction.story().reference.influence_book[book].Effect).famous_add;
}
