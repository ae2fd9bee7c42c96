#include "realm/actions/field_contracts.hpp"

#include "realm/actions/process.hpp"
#include "realm/city/region.hpp"
#include "realm/common/ledgers.hpp"
#include "realm/faction/faction.hpp"
#include "store/kinds.hpp"

void FieldContract::Terms::fields(Fields& f) {
  using Self = Terms;
  F(famer), F(area), F(money);
}

void FieldContract::fields(Fields& f) {
  using Self = FieldContract;
  F(citys, "city"), F(money), F(influence, "influence");
}

// Gives the rent that the faction gets.
static double endLease(City city, Id faction, double rent) {
  const double fields = city->extra.hire_fields;
  const double collected = city->InfluenceID == faction ? rent : 0;
  addUseInfo2(city.story().influences[faction], "filed_hire",
              {.id = city->ID,
               .name = city.Name(),
               .money = rent,
               .field = fields,
               .ripe = 1.0 * getCityRipe(city),
               .price = roundTo(rent / std::max(1.0, fields), 2),
               .use_money = collected});
  city.edit().extra.hire_fields = 0;
  return collected;
}

void refreshCityField2Hire(Action action) {
  StoryInfo& story = action.story();
  const auto lease = decode<FieldContract>(action->Content);
  double rent = 0;
  for (const auto& [id, terms] : lease.citys)
    if (const City city = story.cities[id]) rent += endLease(city, lease.influence, terms.money);

  const Influence faction = story.influences[lease.influence];
  if (!faction || rent <= 0) return;
  setMoney(faction, rent);
  addUseMoney(faction, "field2hire", rent);
}

void refreshCityField2Employ(Action action) {
  const auto contract = decode<FieldContract>(action->Content);
  for (const auto& [id, terms] : contract.citys)
    if (const City city = action.story().cities[id]) city.edit().extra.employ_fields = 0;
}
