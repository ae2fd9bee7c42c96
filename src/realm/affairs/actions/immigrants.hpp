#pragma once
#include "store/records.hpp"

// People who have left the city `from` for another of their faction.
struct Immigration {
  Id city, influence;
  Count people;
  Id from;
  static void fields(Fields& f);
};

// They arrive, with a little of the arts in which their home is ahead.
void refreshImmigrantAction(Action action);
