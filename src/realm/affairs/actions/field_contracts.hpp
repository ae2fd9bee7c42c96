#pragma once
#include "store/records.hpp"

// For a year, public fields are leased to tenants, or tilled by hired farmers.
struct FieldContract {
  struct Terms {
    double famer = 0, area = 0;  // the tenants or the hired men; their land
    double money = 0;            // the rent or the wages
    static void fields(Fields& f);
  };
  Map<Terms> citys;
  double money = 0;  // of all cities
  Id influence;
  static void fields(Fields& f);
};

// The year is over and the fields are free again. The rent comes only from cities that the faction still holds.
void refreshCityField2Hire(Action action);
void refreshCityField2Employ(Action action);
