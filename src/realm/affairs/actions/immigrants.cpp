#include "realm/affairs/actions/immigrants.hpp"

#include "realm/affairs/actions/process.hpp"
#include "realm/affairs/soldiering/shelter.hpp"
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
  const City city = cityOfFaction(story, trek.city, trek.influence), home = story.cities[trek.from];
  if (trek.people <= 0) return;
  const City settled = city ? city : home;
  if (!settled) return;
  settleAround(settled, trek.people);
  if (!city) {
    const std::string lost = story.cities[trek.city].Name();
    return addMutingInfo(story.influences[trek.influence], {fmt::format("迁往{}的{}名百姓因城已易主，折返{}。", lost,
                                                                        numberText(trek.people), home.Name()),
                                                            noteTopic::migration, home.point()});
  }
  std::string message = city.Name() + "接收移民" + numberText(trek.people) + "人。";
  if (home->InfluenceID == trek.influence && bringArts(city, home, trek.people))
    message += "城内各方面文明均有所增长。";
  addFactionInfo(city.influence(), {.content = message, .info_type = noteTopic::migration, .point = city.point()});
}
