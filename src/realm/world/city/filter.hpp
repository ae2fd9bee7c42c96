#pragma once
#include <vector>

#include "store/records.hpp"

// What a list of cities may be narrowed by. As it is made, it lets all of the player's pass; of a list of options one
// must hold.
struct CityFilter {
  enum class Owner { player, otherFaction, nobody };
  enum class Finance { lender = 1, debtor };  // towards its faction
  enum class Governor { present = 1, absent };

  Owner own = Owner::player;
  double city_people = 0, city_money = 0, deal_value = 0;  // at least
  double no_action = 0;                                    // at least so many officials without a task
  Id city_armystyle, city_event, city_look, city_level;
  Id speciality_store, speciality_produce;  // a good that it has, and one that it makes
  std::vector<Finance> finance;
  std::vector<Governor> leader;
};

// Those that pass, in their order.
std::vector<City> getCityFilter(const std::vector<City>& cities, const CityFilter& filter);
