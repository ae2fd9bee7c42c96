#include "screens/start/muster.hpp"

#include <sstream>

#include "realm/affairs/computer/army_templates.hpp"
#include "realm/affairs/computer/generated_officers.hpp"
#include "realm/affairs/soldiering/departure.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/army/reach.hpp"
#include "realm/world/officer/roster.hpp"
#include "realm/world/ways/nearest.hpp"
#include "screens/map/main_game.hpp"
#include "screens/map/map.hpp"
#include "stage/driver.hpp"
#include "store/story.hpp"

namespace {

Army raiseArmy(City home, int number) {
  constexpr Id styles[] = {"B016"_id, "B009"_id, "B004"_id, "B028"_id, "B005"_id, "B020"_id, "B012"_id, "B022"_id};
  const Army army = addArmy(home.story(), makeArmyToFight(home));
  army.LeaderID(addHero(makeHero2GiveFriendly(home, Calling::commander))->ID);
  army.LieutenantID(addHero(makeHero2GiveFriendly(home, Calling::warrior))->ID);
  ArmyRow& row = army.edit();
  row.Name = army.Leader().FullName() + "军";
  row.ArmyStyle[armySlot::main] = styles[size_t(number) % std::size(styles)];
  row.ArmyCount[armySlot::main] = 9000 + number % 3 * 7000;
  setArmyOutside(army);
  return army;
}

}  // namespace

void muster(const std::string& words) {
  std::string faction, name;
  int count = 0;
  std::istringstream(words) >> faction >> count >> name;
  if (!myMainGame()) throw stage::StepFailed("no game is open");
  const StoryInfo& story = myMainGame()->played().story();
  const auto named = story.cities.where([&](City city) { return city.Name() == name; });
  if (named.empty()) throw stage::StepFailed("there is no such place");
  const City city = named.front(), home = getNearestCity(story, city.point(), {Look::mainCity, Id(faction), city->ID});
  if (!home) throw stage::StepFailed("that faction has no city to send them");

  const double bearing = std::atan2(home.point().y - city.point().y, home.point().x - city.point().x);
  for (int i = 0; i < count; ++i) {
    const Army army = raiseArmy(home, i);
    const bool attacks = isAttackEnabled2City(army, city);
    const double turn = bearing + (i % 3 - 1) * .5, apart = getArmyAttackRange2(army) * (attacks ? .95 : .5);
    army.point({city.point().x + std::cos(turn) * apart, city.point().y + std::sin(turn) * apart});
    if (attacks) setOrder(army, {ArmyOrder::attack, city->ID});
  }
  refreshMap();
}
