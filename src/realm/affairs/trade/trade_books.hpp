#pragma once
#include "store/records.hpp"

// How trade with foreigners is accounted for: in the turn's ledgers, when the city is the player's, and in the city's
// figures of the year. No money moves here.

struct ForeignDeal {
  double money = 0;
  std::string area;     // the name of the region or land on the other side
  Id region;            // its sub-region, when the year's figures are to list it
  std::string carrier;  // by whom or by what way
  std::string period;   // imports: how often
  City seller;          // imports: the one city that has sold it
  Id good;              // exports: what, and how many
  double count = 0;
};

void bookImport(City buyer, const ForeignDeal& deal);
// In the figures of the year alone.
void countImport(City buyer, Id region, double money);
void bookExport(City seller, const ForeignDeal& deal);
// What visiting merchants have bought in a city. It is no export of the city's own, so its figures stay.
void bookSaleToVisitors(City seller, const ForeignDeal& deal);
