#pragma once
// Where officers serve, and as what.
#include <optional>

#include "realm/throne/orders/order.hpp"
#include "realm/world/officer/offices.hpp"

// 调出. Whoever goes leaves his city's post; where the ruler goes, the capital goes.
struct MoveHero {
  City city;
  std::vector<Hero> officers;
  City target;

  std::vector<Hero> travellers() const;  // those without a post first

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 调入: the same from all other places of the faction.
struct CallHero {
  City city;
  std::vector<Hero> officers;
  bool isForArmies = false;  // the best generals are asked for, however far away

  std::vector<Hero> travellers() const;  // those without a post first, and of them the nearest or the best

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// Whether the city's garrison is fit for an army, and nobody there or on his way to lead it, once that officer is gone.
inline constexpr double enoughForAnArmy = 20000;
bool lacksGeneral(City city, Hero gone = {});

// 军师
struct CityAppointment {
  City city;
  Hero officer;

  std::vector<Hero> candidates() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 授官
struct HeroConferment {
  Influence faction;
  Id office;
  Hero officer;

  std::vector<const OfficeRow*> vacancies(OfficeKind kind) const;  // the best paid first
  std::vector<Hero> candidates() const;  // who meet its terms: those without an office of its kind first
  std::string whyNobody() const;         // for an office that has no candidates

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 免官
struct RemoveHeroConferment {
  Influence faction;
  Hero officer;
  Id office;

  std::vector<Hero> holders() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 罢黜
struct HeroFire {
  City city;
  std::vector<Hero> officers;
  static HeroFire of(Hero official);  // where he is

  std::vector<Hero> candidates() const;  // the least able first

  std::string why() const;
  Price price() const;
  std::string apply() const;
};
