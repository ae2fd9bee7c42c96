#pragma once
// A city's figures, under the names that they have in every window.
#include <string>
#include <vector>

#include "realm/world/city/value_names.hpp"
#include "store/records.hpp"
#include "toolkit/tables/column.hpp"

struct CityFigure {
  const char *name, *label;  // the name is that of its piece and of its pop-up help
  TableCell (*read)(City);
};
struct CityFigureGroup {
  CityFigure head;
  std::vector<CityFigure> details;
};
// People, soldiers, grain and money.
const std::vector<CityFigureGroup>& getCityFigures();

// Its fields without those of its reserves.
double getFreeLand(City city);

// With a gauge against the highest that it can be.
TableCell valueCell(City city, CityValue value);

// "3 / 14": those who have not had their task this round, and all.
TableCell officialsCell(City city);
// How long its people's grain lasts; and that in a word, "丰足" to "饥荒".
TableCell foodDaysCell(City city);
TableCell foodStateCell(City city);
