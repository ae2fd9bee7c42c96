#include "realm/affairs/actions/plunder.hpp"

#include "realm/affairs/actions/process.hpp"
#include "realm/affairs/soldiering/shelter.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/kinds.hpp"

void Plunder::fields(Fields& f) {
  using Self = Plunder;
  F(target_city, "city"), F(influence, "influence"), F(people), F(money), F(speciality);
}

namespace {

void deliver(StoryInfo& story, const Plunder& booty) {
  const City city = getReceiver(story, booty.target_city, booty.influence, "掳获财物");
  if (!city) return;
  city.edit().extra.money += booty.money;
  receiveGoods(city, booty.speciality);
}

}  // namespace

void refreshCityRobPeople(Action action) {
  const auto booty = decode<Plunder>(action->Content);
  deliver(action.story(), booty);
  // The people stay where they were led, whoever rules there by now.
  if (const City city = action.story().cities[booty.target_city]) settleAround(city, booty.people);
}

void refreshCityRobMoney(Action action) { deliver(action.story(), decode<Plunder>(action->Content)); }
