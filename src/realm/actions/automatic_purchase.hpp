#pragma once
#include "store/records.hpp"

// Every ten days the governor buys a good from his people with the faction's money, unless the city has traded already.
struct AutomaticPurchase {
  Id influence, city, speciality;
  Count count;  // the most at one time
  static void fields(Fields& f);
};
void refreshAutoBusiness(Action action);
