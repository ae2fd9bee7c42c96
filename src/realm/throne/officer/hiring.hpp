#pragma once
// How a faction comes by new officers.

#include "realm/throne/orders/order.hpp"
#include "realm/world/officer/attributes.hpp"

// People who are not in the game yet; Hero(&row) reads one.
using Candidates = std::vector<HeroRow>;

// How many one selection may take on: 2 to 5, by the faction's main cities.
int getSelectionLimit(Influence faction);

// 选拔, once a season: an official puts forward twice as many as may be taken.
struct HeroSelection {
  City city;
  Hero promoter;
  Candidates found;  // the result

  std::vector<Hero> promoters() const;

  std::string whyNotHere() const;  // whoever is chosen
  std::string why() const;
  Price price() const;
  std::string apply();
};

// Those who are picked enter service, the better for a teacher if they have one.
struct HeroEnrolment {
  City city;
  Hero promoter, teacher;
  Candidates picked;
  std::vector<Hero> enrolled;  // the result

  std::vector<Hero> teachers() const;
  double lessonIn(Attribute attribute) const;  // what a pupil gains on average

  std::string why() const;
  std::string apply();
  // Which of promoter and teacher the occasion leads to an encounter in the city. Draws.
  std::vector<Hero> drawFortunate() const;
};

// 筹备科举
struct ExaminationPreparation {
  Influence faction;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 招揽: envoys try in turn until he joins. One who fails still brings him nearer to the ruler.
struct EmployHero {
  static constexpr int mostEnvoys = 5;
  City city;
  Hero target;
  std::vector<Hero> envoys;

  std::vector<Hero> targets() const;  // the free and the captive here, the ablest first
  std::vector<Hero> speakers() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// The talks themselves, for whoever leads them; says how they ended. The envoys are used.
std::string callToService(City city, Hero target, const std::vector<Hero>& envoys);
// How likely one of them is to succeed.
struct Odds {
  std::string words;
  Outlook outlook;
};
Odds getOdds(Hero target, const std::vector<Hero>& envoys);
