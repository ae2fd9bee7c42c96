#pragma once
#include "store/rows/row.hpp"

// The content of "R63": men on their way to a city, unseen on the map. They have left their own already.
struct TroopTransfer {
  Id city, influence;  // they join only a city of this faction
  double armycount = 0, normalsoldier = 0, hurtsoldier = 0;
  Id hero;                 // who escorts them
  double hero_return = 0;  // above 0: he goes back to return_city afterwards
  Id return_city;
  double days = 0;  // of the whole way
  static void fields(Fields& f);
};
