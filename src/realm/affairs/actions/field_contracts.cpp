#include "realm/affairs/actions/field_contracts.hpp"

#include "base/number_text.hpp"
#include "realm/affairs/trade/deliveries.hpp"
#include "realm/world/common/ledgers.hpp"
#include "store/kinds.hpp"

void FieldContract::Terms::fields(Fields& f) {
  using Self = Terms;
  F(famer), F(area), F(money);
}

void FieldContract::fields(Fields& f) {
  using Self = FieldContract;
  F(citys, "city"), F(money), F(influence, "influence");
}

void refreshCityField2Hire(Action action) {
  StoryInfo& story = action.story();
  const auto lease = decode<FieldContract>(action->Content);
  for (const auto& [id, terms] : lease.citys) {
    const City city = story.cities[id];
    if (!city) continue;
    if (city->InfluenceID == lease.influence)
      settleMoney(city.influence(), moneyAccount::field2Hire, terms.money,
                  {.city = id, .note = doNumber(city->extra.hire_fields) + "亩"});
    city.edit().extra.hire_fields = 0;
  }
}

void refreshCityField2Employ(Action action) {
  const auto contract = decode<FieldContract>(action->Content);
  const Date next{skipYearZero(action.story().round() + 1)};
  for (const auto& [id, terms] : contract.citys)
    if (const City city = action.story().cities[id]) {
      harvestHiredFields(city, next);  // who was hired in January has tilled the next one's harvest
      city.edit().extra.employ_fields = 0;
    }
}
