#pragma once
#include "store/records.hpp"

// An officer tours his faction's places in one sub-region, and spends a share of his budget at each.
struct Inspection : Extra {
  enum Share { byPeople = 1, equal, byNeed };
  enum Return { stay = 1, toCity, toAreaCapital };
  static constexpr Id anyLook = "ANY"_id;

  Id influence, hero, area;
  Mark money;    // what is left; the faction has paid it already
  Mark total;    // what the shares divide
  int mode = 0;  // a Share
  Mark people;   // of all the places
  std::optional<double> city_count;
  Id look = anyLook;    // only places of this look; none: ports, passes, towns, villages and mines
  int hero_return = 0;  // a Return
  Id city;
  static void fields(Fields& f);
};

// As which look a place is visited: a port or a pass that was built counts as one of the old ones.
Id countedLook(City place);
bool isOnTour(City place, const Inspection& tour);

// One visit. The tour goes on while money is left; what no place can take goes back to the faction.
void refreshCityInspection(Action action);
