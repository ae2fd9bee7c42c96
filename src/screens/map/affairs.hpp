#pragma once
// Which window belongs to a place, an army or a fleet on the map.
#include <optional>
#include <string>
#include <vector>

#include "screens/to_come.hpp"
#include "store/records.hpp"

struct CityAffair {
  std::optional<ToCome> window;
  std::vector<City> cities;       // those that the window steps through
  size_t index = 0;               // the tapped one among them
  std::string message;            // without a window: what is said instead, if anything
  bool offersDemolition = false;  // the message asks whether an idle palace shall go
};
CityAffair getCityAffair(City city);

// Each opens that window, or says why there is none; nothing for a record that is gone.
void showCityAffair(City city);
void showArmyAffair(Army army);
void showShipAffair(Action voyage);
