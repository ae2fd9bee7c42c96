#pragma once
// How a city is run: its tax, its workshops, its people, its great work.
#include "realm/throne/orders/order.hpp"

// 税率, once a year.
struct CityTax {
  City city;
  double rate = 0;

  std::string whyNotHere() const;  // whatever the rate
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
