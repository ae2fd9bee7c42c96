#pragma once
#include "store/records.hpp"

// Booty on its way to a city of the plunderer.
struct Plunder {
  Id target_city, influence;
  Mark people, money;
  Stock speciality;
  static void fields(Fields& f);
};

// It arrives: with the people, and without them.
void refreshCityRobPeople(Action action);
void refreshCityRobMoney(Action action);
