#pragma once
#include "store/records.hpp"

// Labourers on their way to a city. What they spend there goes into its treasury.
struct Corvee {
  Id influence, city;
  Count people;
  Id from;
  static void fields(Fields& f);
};
void refreshMovePeople2BuildingEvent(Action action);
