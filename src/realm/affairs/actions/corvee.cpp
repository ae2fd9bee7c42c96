#include "realm/affairs/actions/corvee.hpp"

#include <cmath>

#include "base/number_text.hpp"
#include "realm/affairs/actions/process.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/common/reports.hpp"
#include "store/kinds.hpp"

constexpr int corveePicture = 138;

void Corvee::fields(Fields& f) {
  using Self = Corvee;
  F(influence, "influence"), F(city, "city"), F(people), F(from);
}

void refreshMovePeople2BuildingEvent(Action action) {
  const auto corvee = decode<Corvee>(action->Content);
  const City city = cityOfFaction(action.story(), corvee.city, corvee.influence);
  if (!city || corvee.people <= 0) return;
  city.edit().extra.money += std::ceil(corvee.people * 0.1);
  if (isCity2Player(city))
    addEvent(action.story(), "徭役劳役", numberText(corvee.people) + "民夫已到达" + city.Name(), corveePicture);
}
