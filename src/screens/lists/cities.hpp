#pragma once
// The places of a realm.
#include "toolkit/tables/realm.hpp"
#include "toolkit/tables/table_of.hpp"

void openInfluenceCity(Realm realm);
// Who lives in them; what they have yielded, year by year.
void openInfluencePeopleDetails(Realm realm);
void openEconomyStatistics(Influence faction);

// Its places of a look group, the most populous first.
std::vector<City> getListedCities(const Realm& realm, Look group);
// A table of places that begins with their names and leads to the map.
TableOf<City> cityTable(std::string label, std::function<std::vector<City>()> rows, std::vector<Column<City>> columns);
