#pragma once
// How a city is run: its governor, its tax, its workshops, its people.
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

// 税率, once a year.
struct CityTax {
  City city;
  double rate = 0;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 全境税率: the same rate for all of these places that have not changed theirs this year.
struct CommonTax {
  Influence faction;
  std::vector<City> cities;
  double rate = 0;

  std::vector<City> changeable() const;

  std::string why() const;
  Price price() const;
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

// 开工: whether the place works at all, for what wages, and which goods it leaves aside.
struct InfluenceResource2Working {
  City city;
  bool works = true;
  int wages = 2;  // 0 to 4
  std::vector<Id> stopped;

  static InfluenceResource2Working asItStands(City city);
  std::vector<Id> goods() const;  // made or stopped, each once

  std::string why() const;
  Price price() const;
  std::string apply() const;

 private:
  void arrange(CityExtra& extra) const;  // the place as it would work then
};

// 百工: the city puts one piece of each good to work, over a month apiece.
struct CityDepartment {
  static constexpr int mostGoods = 6;
  City city;
  std::vector<Id> goods;

  Stock usable() const;  // the faction's goods that do something for a city

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 移民
struct CityImmigrant {
  City city, target;
  double people = 0;

  std::vector<City> targets() const;  // the nearest first
  double mostPeople() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 工程: begins the city's great work under an overseer, or gives a running one another.
struct CityEngineering {
  City city;
  Hero overseer;

  std::vector<Hero> overseers() const;
  double fewestDays() const;  // with the ablest of them

  std::string why() const;
  Price price() const;
  std::string apply() const;
};
