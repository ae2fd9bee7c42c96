#pragma once
#include "realm/world/army/codes.hpp"
#include "store/records.hpp"

// A build team raises a place where it stands, and dissolves into it. What new_place and new_facility share.

// The unit in which the reserves march that were called up for the work.
constexpr int labourersSlot = armySlot::spare;

struct BuildingOrder {
  Id army, look_id;  // the look is the team's extra.building_type
  std::string city_name;
  double days = 0;
  static void fields(Fields& f);
};

// The team of an order, when it can still build; else none, and the site is abandoned.
Army findBuilders(Action action);
// A building site becomes a team that can move again.
void abandonSite(Army team);
// What every new place begins with: name, owner, look, position and values of government.
CityRow makeNewPlace(Army team, std::string name);
// Gives it a part of each value of culture of the team's home, if that still exists.
void bringCulture(CityRow& place, Army team);
