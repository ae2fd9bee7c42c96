#pragma once
#include "store/records.hpp"

// The pact of King Huai: whoever first takes the city from this faction becomes king, unless he is a foreigner.
struct KingHuaiPact {
  Id city, influence;
  static void fields(Fields& f);
};
void refreshHuaiWangZhiYue(Action action);
