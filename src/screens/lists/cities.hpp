#pragma once
// A faction's places; without a faction, the realm's.
#include "screens/tables/table_of.hpp"
#include "store/records.hpp"

void openInfluenceCity(Influence faction);
// Who lives in them; what they have yielded, year by year.
void openInfluencePeopleDetails(Influence faction);
void openEconomyStatistics(Influence faction);

// Its places of a look group, the most populous first.
std::vector<City> getListedCities(Influence faction, Look group);
// A table of places that begins with their names and leads to the map.
TableOf<City> cityTable(std::string label, std::function<std::vector<City>()> rows, std::vector<Column<City>> columns);
