#pragma once
#include "store/records.hpp"

// Journeys between cities. The traveller has no position until the timed process ends.

struct Journey {
  Id from, city, hero;
  static void fields(Fields& f);
};
// He is to govern the city, by this plan and with these switches.
struct GovernorJourney {
  static constexpr Id samePlan = "SAME"_id;
  Id from, city, hero, influence;
  Id development = samePlan;
  std::optional<double> auto_immigrant, auto_soldier;  // absent: as they are
  static void fields(Fields& f);
};

// At least one day, also when a city is missing.
double getDays2MoveCity(Hero hero, City from, City to);
void setHeroMove2CityAction(Hero hero, Id from, Id to, double days);
void setHeroMove2CityLeaderAction(Hero hero, Id from, Id to, double days, Id development, double autoImmigrant,
                                  double autoSoldier);
