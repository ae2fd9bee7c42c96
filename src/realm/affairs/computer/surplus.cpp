#include "realm/affairs/computer/surplus.hpp"

#include "base/lists.hpp"
#include "realm/affairs/treasury/income.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/goods/codes.hpp"
#include "realm/world/goods/speciality.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/item/codes.hpp"
#include "realm/world/item/equipment.hpp"
#include "realm/world/item/item.hpp"
#include "realm/world/officer/attributes.hpp"
#include "store/story.hpp"

namespace {

Attribute neededFor(Item item) {
  if (item->StyleID == itemStyle::armour) return Attribute::power;
  return item->StyleID == itemStyle::mount ? Attribute::intelligence : Attribute::control;
}

}  // namespace

void refreshCitySpeciality2Consumption(Influence faction) {
  if (isInfluence2Player(faction)) return;
  StoryInfo& story = faction.story();
  const std::vector<City> cities = getInfluenceCity(faction);
  const double enoughFood = sumOf(cities, [](City city) { return 10 * city->ArmyCount + 2 * city->NormalSoldier; });
  const double enoughMoney = getEnoughMoney(faction);
  for (City city : cities)
    for (const auto& [name, count] : Stock(getCitySpeciality(city))) {
      const Speciality good = getSpeciality(story, name);
      if (!good || good->StyleID == goodsStyle::weapons) continue;
      const double sold = std::ceil(count * story.random.range(0.3, 0.7));
      const double value = sold * good->Sell;
      if (isFood(good) && faction->Food < enoughFood)
        setFood(faction, roundHalfUp(value / std::max(1.0, getMathSQRT(faction->FoodPrice))));
      if (!isFood(good) && faction->Money < enoughMoney) setMoney(faction, value);
      setCitySpeciality2Name(city, name, -sold);
    }
}

void refreshSetItem2Hero(Influence faction) {
  if (isInfluence2Player(faction)) return;
  std::vector<Hero> officers = getFreeOfficers(faction);
  for (Item item : getInfluenceItem(faction)) {
    if (const Hero holder = getEquipment2Hero(item)) {
      if (holder.influence() == faction) continue;
      removeItem(holder, item);
    }
    if (officers.empty()) return;
    if (item.holder()) continue;
    const Hero best = std::ranges::max(officers, {}, [&](Hero hero) { return getAttribute(hero, neededFor(item)); });
    addItem(best, item);
    removeFirst(officers, best);
  }
}
