#pragma once
#include <vector>

#include "store/records.hpp"

// The pact of King Huai: whoever first takes the city from this faction becomes king, unless he is a foreigner.
struct KingHuaiPact {
  Id city, influence;
  std::vector<Id> lords;  // who swore it; none: it is open to all
  static void fields(Fields& f);
};
void refreshHuaiWangZhiYue(Action action);
