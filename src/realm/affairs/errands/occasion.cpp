#include "realm/affairs/errands/occasion.hpp"

#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/faction.hpp"

City Occasion::someCity() const { return city ? city : getInfluenceTargetCity(faction); }

double Occasion::pay(City payee, double most) const {
  const double paid = settleMoney(faction, moneyAccount::cityDevelopment, most, {.city = payee->ID});
  payee.edit().extra.money += paid;
  return paid;
}
