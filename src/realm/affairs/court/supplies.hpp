#pragma once
// What the palace lives on. Its owner supplies it each month.
#include <array>

#include "realm/affairs/court/court.hpp"
#include "store/records.hpp"

struct Supply {
  Tribute part;
  std::string_view name;
  double level = 1;  // of the hall that it goes by
  double money = 0, food = 0;
  Stock goods;
  bool isPaid = false;  // this month
};
// Front court, rear court, harem.
std::array<Supply, 3> getSupplies(City palace);
// The money or the food of those that the player pays this month to an emperor at his court.
double getSuppliesPaid(Influence faction, double Supply::*part);

// A supply that is paid pleases the emperor; one that lacks goods offends him.
void refreshKingSupport(Hero king);
