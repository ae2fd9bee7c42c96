#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// 察举孝廉, once a year: a city puts forward young men from all the faction's lands.

struct Nominee {
  enum Choice { dismissed, atHome, inCapital };
  HeroRow row;  // not in the game yet
  Choice choice = dismissed;
};

// One for every 200,000 people, thirty at most; and how many of so many may be taken.
int countNominees(Influence faction);
int getNomineeLimit(int nominees);

struct TalentRecommendation {
  City city;
  std::vector<Nominee> found;  // the result

  std::string why() const;
  std::string apply();
};

// All of them enter the game: as officials, or as commoners who remember how they were treated.
struct NomineeDecision {
  City city;
  std::vector<Nominee> nominees;

  int taken() const;
  std::string why() const;
  std::string apply() const;
};
