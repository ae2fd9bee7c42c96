#pragma once
#include <gmock/gmock.h>

#include "base/lists.hpp"
#include "realm/affairs/news/queue.hpp"
#include "realm/affairs/soldiering/departure.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/faction/scores.hpp"
#include "store/turn_state.hpp"
#include "support/small_realm.hpp"

// A row of cities from west to east, each the neighbour of the next: the player's, two of 楚, and one of 齐.
class Lords : public testing::Test {
 protected:
  Lords() {
    link(home, front);
    link(front, rear);
    link(rear, east);
  }

  static void link(City one, City other) {
    one.edit().NearCity.push_back(other->ID);
    other.edit().NearCity.push_back(one->ID);
  }

  // An army of the player on its way against a city, so far to the west of it.
  Army invader(City target, double men, double distance = 300) {
    const std::string number = std::to_string(++invaders);
    const Army army = realm.army("A" + number, realm.officer("L" + number, home));
    army.edit().ArmyCount[0] = men;
    setOrder(army, {ArmyOrder::attack, target->ID});
    setArmyOutside(army);
    army.point({target->PositionX - distance, 1.0 * target->PositionY});
    return army;
  }

  std::vector<Army> armiesAgainst(City city) const {
    return story.armies.where([&](Army army) { return army->isOut > 0 && army->AttackCity == city->ID; });
  }

  // For what happens by chance: tries until it has happened, and says whether it did.
  template <class Attempt> static bool eventually(Attempt hasHappened) {
    for (int i = 0; i < 60; ++i)
      if (hasHappened()) return true;
    return false;
  }

  // The next thing that the player is shown, if it is of that kind.
  template <class Kind> std::optional<Kind> next() {
    const std::optional<Information> shown = takeInformation(story);
    const Kind* kind = shown ? std::get_if<Kind>(&*shown) : nullptr;
    return kind ? std::optional(*kind) : std::nullopt;
  }

  SmallRealm realm;
  StoryInfo& story = realm.story;
  const Influence han = realm.player("Z1"), chu = realm.faction("Z2"), qi = realm.faction("Z3");
  const City home = realm.city("C1", han), front = realm.city("C2", chu), rear = realm.city("C3", chu),
             east = realm.city("C4", qi);
  const Hero kingOfHan = realm.ruler("KING1", home), kingOfChu = realm.ruler("KING2", rear),
             kingOfQi = realm.ruler("KING3", east);

 private:
  int invaders = 0;
};
