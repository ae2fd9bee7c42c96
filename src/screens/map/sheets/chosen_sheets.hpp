#pragma once
// What is chosen on the map, in brief, on a sheet beside it. From there a button leads on to its own window.
#include "store/records.hpp"

void openPlaceSheet(City city, std::string_view window);
