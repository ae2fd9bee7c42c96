#include "realm/steward/advice.hpp"

#include <fmt/format.h>

#include "realm/city/granary.hpp"
#include "realm/city/place.hpp"
#include "realm/faction/faction.hpp"
#include "realm/faction/food.hpp"
#include "realm/governing/city_events.hpp"
#include "realm/officer/identity.hpp"
#include "store/story.hpp"

std::vector<Advice> getAdvice(Influence faction) {
  constexpr double lowLoyalty = 60;
  std::vector<Advice> all;
  if (getFoodStatus(faction).shortage) {
    const double days = std::floor(ratio(faction->Food, faction->UseFoodPerDay));
    all.push_back({Advice::armyFood, {}, {}, fmt::format("军粮只够{}天，难到年底", days), "买粮，或裁减兵员"});
  }
  for (City city : getInfluenceCity(faction, Look::mainCity)) {
    if (getCityEventValue(city) < 0)
      all.push_back({Advice::calamity, city, {}, "正逢" + getCityEvent(city), "遣官安抚，修复城中各业"});
    if (const double days = getCityFoodDays(city); days < scantFoodDays && city->People > 0)
      all.push_back({Advice::hunger,
                     city,
                     {},
                     days > 0 ? fmt::format("百姓存粮只够{}天", days) : "百姓已经断粮",
                     "拨粮，或减税劝农"});
    if (!city.Leader()) all.push_back({Advice::noGovernor, city, {}, "无人主政", "任命太守"});
  }
  for (Hero hero : getFreeOfficers(faction))
    if (hero->Honor < lowLoyalty && !isLeader2Influence(hero))
      all.push_back({Advice::disloyalty, {}, hero, fmt::format("忠诚只有{}", double(hero->Honor)), "赏赐，或授以官职"});
  std::ranges::stable_sort(all, {}, &Advice::kind);
  return all;
}
