#include "realm/affairs/actions/plunder.hpp"

#include "realm/affairs/actions/process.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/kinds.hpp"

void Plunder::fields(Fields& f) {
  using Self = Plunder;
  F(target_city, "city"), F(influence, "influence"), F(people), F(money), F(speciality);
}

namespace {

// Gives the city that has received it.
City deliver(const StoryInfo& story, const Plunder& booty) {
  const City city = cityOfFaction(story, booty.target_city, booty.influence);
  if (!city) return {};
  city.edit().extra.money += booty.money;
  receiveGoods(city, booty.speciality);
  return city;
}

}  // namespace

void refreshCityRobPeople(Action action) {
  const auto booty = decode<Plunder>(action->Content);
  if (const City city = deliver(action.story(), booty)) city.People(city->People + booty.people);
}

void refreshCityRobMoney(Action action) { deliver(action.story(), decode<Plunder>(action->Content)); }
