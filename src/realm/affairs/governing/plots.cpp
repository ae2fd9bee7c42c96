#include "realm/affairs/governing/plots.hpp"

#include "realm/world/city/attached.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/goods/lines.hpp"
#include "store/story.hpp"

namespace {

// The looks of the ordinary buildings: not the palace, the halls, nor the plots of other cultures.
bool isOrdinaryBuilding(Id look) {
  const int number = look.number();
  return look.text().starts_with('L') && ((number >= 100 && number <= 499) || (number >= 2004 && number <= 2500));
}

std::vector<const CityLookRow*> buildingsFor(City plot, City parent) {
  std::vector<const CityLookRow*> looks;
  for (const CityLookRow& look : plot.story().reference.city_look) {
    const LookCondition& condition = look.Content.condition;
    if (condition.callup != plot->LookID || (condition.city_id && condition.city_id != parent->ID)) continue;
    if (isOrdinaryBuilding(look.ID)) looks.push_back(&look);
  }
  return looks;
}

}  // namespace

double getFirstWorkers(City parent) { return std::ceil(1000 + getMathSQRT(parent->People)); }

void inheritFromParent(City building, City parent) {
  building.edit().Area = std::ceil(20000 + std::sqrt(parent->Area));
  building.People(getFirstWorkers(parent));
  const auto inherit = [&](CityValue value) {
    const double share = 0.5 + parent.story().random.unit() * 0.3;
    building.edit().*value = std::ceil((*parent).*value * share);
  };
  std::ranges::for_each(cultureValues, inherit);
  std::ranges::for_each(governanceValues, inherit);
}

void autoSetupAttachedCity(City plot) {
  if (isCity2Player(plot) || !isEmptyAttachedCity(plot) || !isCity2Influence(plot)) return;
  const City parent = isAttachedCity(plot);
  if (!parent || !parent.isMatchCityLook(Look::cityWithPlots)) return;
  const CityLookRow* look = plot.story().random.pick(buildingsFor(plot, parent));
  if (!look) return;
  plot.LookID(look->ID);
  if (!look->Level.empty()) plot.edit().Name = parent.Name() + look->Level;
  for (Id good : look->Content.effect.speciality) setNewSpeciality2City(plot, good);
  inheritFromParent(plot, parent);
}

void clearCity2Attached(City building) {
  building.LookID({});
  CityRow& row = building.edit();
  if (row.Name.empty()) row.Name = "待建地";
  row.extra.city_speciality.clear();
  row.extra.stop_city_speciality.clear();
  building.People(0);
  for (CityValue value : cultureValues) row.*value = 1;
  for (CityValue value : governanceValues) row.*value = 1;
}
