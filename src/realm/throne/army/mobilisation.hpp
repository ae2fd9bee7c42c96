#pragma once
// The whole realm arms at a word.
#include "realm/throne/army/muster.hpp"
#include "realm/throne/army/recruiting.hpp"
#include "realm/throne/officer/postings.hpp"

// 整军: the cities take in their reserves, and call up more every season. What garrisons can spare fills up depleted
// armies and forms new ones; where nobody could lead one, officers are sent from where many are idle.
struct Mobilisation {
  Influence faction;
  std::vector<ArmyRecruit> levies = {};
  std::vector<ArmyMuster> armies = {};
  std::vector<MoveHero> journeys = {};

  bool isWorthwhile() const;    // or it can wait until there is more to do
  std::string summary() const;  // "征兵3.2万人，新建3军"

  std::string question() const;
  std::string why() const;
  std::string apply() const;
};
// What treasury and granary can bear; the border comes first.
Mobilisation suggestMobilisation(Influence faction);
