#include "realm/affairs/governing/academies.hpp"

#include "base/lists.hpp"
#include "realm/world/city/academy.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/building_style.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/resources.hpp"
#include "store/story.hpp"

namespace {

// What the holdings can give towards one group of an academy's needs, which is lowered by that much.
Stock coverNeed(double& need, const std::vector<Id>& goods, const Stock& holdings) {
  Stock used;
  for (Id good : goods) {
    const double given = std::min(need, holdings.count(good));
    used.add(good, given);
    need -= given;
  }
  return used;
}

}  // namespace

void refreshCityVitalizeEducation(City academy) {
  if (!academy.isMatchCityLook(Look::academy) || !isCity2Player(academy)) return;
  const Influence faction = academy.influence();
  if (!faction) return;
  for (Id id : academy->extra.vitalize_education) {
    const City city = academy.story().cities[id];
    if (!city || city->InfluenceID != faction->ID) continue;
    const double cost = getEducationFee(city);
    if (faction->Money < cost) continue;
    settleMoney(faction, moneyAccount::cityDevelopment, cost, {.city = city->ID, .note = "兴学"});
    for (City building : getAttachedCity(city))
      if (const BuildingStyle* style = getCityBuildingStyle2Type(building)) city.edit().*style->value += 1;
  }
}

void refreshSpeciality2Learning(Influence faction) {
  const auto academies =
      filtered(getInfluenceCity(faction, Look::academy), [](City city) { return city->extra.learning_type > 0; });
  if (academies.empty()) return;
  const Stock holdings = getInfluenceResource(faction);
  for (City academy : academies)
    for (auto [group, need] : Stock(academy->extra.learning_resource)) {
      const std::vector<Id>* goods = DATA_LEARNING().find(group);
      if (need <= 0 || !goods) continue;
      useInfluenceResource2Names(faction, coverNeed(need, faction.story().random.randomSort(*goods), holdings));
      academy.edit().extra.learning_resource[group] = need;
    }
}
