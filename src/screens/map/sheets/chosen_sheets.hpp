#pragma once
// What is chosen on the map, in brief, on a sheet beside it. From there a button leads on to its own window.
#include "store/records.hpp"

void openPlaceSheet(City city, std::string_view window);
// Here the player also gives his battle army a new destination.
void openArmySheet(Army army, std::string_view window);
