#pragma once
// Who runs a city, and what he works at.
#include "realm/throne/orders/order.hpp"
#include "realm/world/city/codes.hpp"

// 太守: one who is elsewhere travels there first.
struct CityLeader {
  static constexpr std::array policies{cityPolicy::production, cityPolicy::welfare, cityPolicy::defence,
                                       cityPolicy::recruiting, cityPolicy::everything};
  City city;
  Hero officer;
  int policy = 0;  // a place among the policies
  bool movesPeople = false, conscripts = false;

  static CityLeader asItStands(City city);
  std::vector<Hero> candidates() const;  // the governor; then those who are here; then the free before other governors
  double daysFor(Hero hero) const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// The same for several cities without one: to each the best who holds no such post.
struct VacantCities {
  Influence faction;
  std::vector<City> cities;

  std::vector<CityLeader> appointments() const;

  std::string question() const;
  std::string why() const;
  std::string apply() const;
};

// The governor of a city or the commander of a lesser place loses his post, and stays where he is.
struct GovernorDismissal {
  City city;

  std::string apply() const;
};

// One who stands in a lesser place takes command of it, at once.
struct CommanderAppointment {
  City city;
  Hero officer;

  std::vector<Hero> candidates() const;

  std::string why() const;
  std::string apply() const;
};

// 各城要务: what the governors of these cities work at, without a new appointment.
struct CommonPolicy {
  enum Switch { asBefore, on, off };  // as before: in each of them
  Influence faction;
  std::vector<City> cities;
  int policy = int(CityLeader::policies.size()) - 1;  // everything
  Switch movesPeople = asBefore, conscripts = asBefore;

  std::vector<City> governed() const;

  std::string why() const;
  std::string apply() const;
};
