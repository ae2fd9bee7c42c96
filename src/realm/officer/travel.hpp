#pragma once
#include "store/records.hpp"

// Journeys between cities. The traveller has no position until the timed process ends.

// The content of "R1".
struct Journey {
  Id from, city, hero;
  static void fields(Fields& f);
};
// The content of "R14": he is to govern the city, by this plan and with these switches.
struct GovernorJourney {
  Id from, city, hero, influence, development;
  double auto_immigrant = 0, auto_soldier = 0;
  static void fields(Fields& f);
};

// At least one day, also when a city is missing.
double getDays2MoveCity(Hero hero, City from, City to);
void setHeroMove2CityAction(Hero hero, Id from, Id to, double days);
void setHeroMove2CityLeaderAction(Hero hero, Id from, Id to, double days, Id development, double autoImmigrant,
                                  double autoSoldier);
