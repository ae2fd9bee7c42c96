#pragma once
// Which window belongs to a place, an army or a fleet on the map.
#include <string>
#include <vector>

#include "toolkit/global/played_game.hpp"

using PlaceOpener = void (*)(City, PlayedGame);

struct CityAffair {
  PlaceOpener window = nullptr;
  std::string message;            // without a window: what is said instead, if anything
  bool offersDemolition = false;  // the message asks whether an idle palace shall go
};
CityAffair getCityAffair(City city);
// The places that the window of this one steps through; it is always among them.
std::vector<City> getCityTour(City city);

// Each opens that window, or says why there is none; nothing for a record that is gone.
void showCityAffair(City city, PlayedGame game);
void showArmyAffair(Army army, PlayedGame game);
void showShipAffair(Action voyage, PlayedGame game);
// From a window to the orders of an army in the field, which need the map.
void goToArmy(Army army, PlayedGame game);
