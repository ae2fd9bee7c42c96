#pragma once
// What the ruler orders in the palace. `city` is always the palace.
#include "realm/affairs/court/halls.hpp"
#include "realm/throne/orders/order.hpp"

// One level more. The palace's own stores pay first; the price is what is left for the faction.
struct HallExtension {
  City city;
  Hall hall{};
  double money() const;
  double food() const;
  Price price() const;
  std::string apply() const;
};

// Nobody empties the place.
struct HallStudy {
  City city;
  Hall hall{};
  Hero ofSkills, ofFormations;
  std::vector<Hero> students() const;
  std::string why() const;
  std::string apply() const;
};

// An officer leaves the faction for the first free seat of the court.
struct CourtAppointment {
  City city;
  Hero officer;
  std::vector<Hero> officers() const;
  std::string why() const;
  std::string apply() const;
};

struct CourtRelocation {
  City city, capital;
  std::vector<City> capitals() const;
  std::string why() const;
  std::string apply() const;
};

struct MineSupervision {
  City city;
  Hero official;
  Id region;
  std::vector<Hero> officials() const;
  std::vector<Id> regions() const;
  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// The palace pays a free commoner to lead volunteers against a city of foreigners, or of nobody.
struct VolunteerCall {
  struct Grade {
    const char* name;
    double rate, money;
    double men() const { return 18000 * rate; }
  };
  static constexpr Grade grades[] = {{"乡勇", 0.8, 100000},
                                     {"义从", 1.2, 200000},
                                     {"锐士", 1.5, 400000},
                                     {"虎贲", 1.8, 800000},
                                     {"王师", 2.4, 1600000}};

  City city;
  Hero leader;
  City target;
  int grade = 0;
  std::vector<Hero> leaders() const;
  std::vector<City> targets() const;  // the nearest to him first
  std::string why() const;
  Price price() const;
  std::string apply() const;
};
