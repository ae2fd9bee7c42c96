#pragma once
#include "store/records.hpp"

// Facilities in the field, whose looks begin with "N": their building, their end, and what a shipyard delivers.

// A build team finishes one. The content is a BuildingOrder.
void setNewBuilding2(Action action);

// A facility that lasts only so long, and the ground that it covers.
struct FacilityLife {
  std::optional<double> map_index;
  std::string map_matrix;
  Id city;
  static void fields(Fields& f);
};
// Its time is up.
void setAutoDestroyBuilding(Action action);
// Gives the ground of such a process its old terrain back.
void restoreGround(Action action);

struct ShipOrder {
  Id city, influence, speciality;
  Count count;
  static void fields(Fields& f);
};
void makeShip2N115(Action action);

// Whether settlers have founded this city. It looks like an old one from its first day.
bool isFoundedCity(City city);
