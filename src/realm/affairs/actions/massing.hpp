#pragma once
#include "store/records.hpp"

// A neighbour gathers troops in attack_city against the player's city.
struct Massing {
  Id city, influence;
  Id attack_city, attack_influence;
  static void fields(Fields& f);
};

// A day of it: the garrison grows every ten days, and marches on the last. The plan ends with the loss of its city.
void refreshAI2AttackPlayer(Action action);
