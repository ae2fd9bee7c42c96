#include "realm/affairs/actions/immigrants.hpp"

#include "realm/affairs/actions/process.hpp"
#include "realm/world/common/reports.hpp"
#include "store/kinds.hpp"

void Immigration::fields(Fields& f) {
  using Self = Immigration;
  F(city, "city"), F(influence, "influence"), F(people), F(from, "city");
}

namespace {

constexpr double peopleForAPoint = 10000;

// Whether their home had anything to teach.
bool bringArts(City city, City home, double people) {
  bool isAhead = false;
  for (CityValue value : cultureValues) {
    if ((*home).*value <= (*city).*value) continue;
    isAhead = true;
    const double gain = people / peopleForAPoint * city.story().random.unit();
    city.edit().*value += value == &CityRow::NongGeng ? std::ceil(gain) : std::trunc(gain);
  }
  return isAhead;
}

}  // namespace

void refreshImmigrantAction(Action action) {
  const StoryInfo& story = action.story();
  const auto trek = decode<Immigration>(action->Content);
  const City city = cityOfFaction(story, trek.city, trek.influence);
  if (!city || trek.people == 0) return;

  city.People(city->People + trek.people);
  std::string message = city.Name() + "接收移民" + numberText(trek.people) + "人。";
  const City home = cityOfFaction(story, trek.from, trek.influence);
  if (home && bringArts(city, home, trek.people)) message += "城内各方面文明均有所增长。";
  addFactionInfo(city.influence(), {.content = message, .info_type = noteTopic::migration, .point = city.point()});
}
