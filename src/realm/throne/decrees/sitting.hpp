#pragma once
#include <vector>

#include "store/records.hpp"

enum class DecreeKind {
  reward,
  demotion,
  ennoblement,
  talentSearch,
  militaryPost,
  prisoner,
  fusion,
  vassal,
  annexation,
  expedition,
  edict
};

// The audience at which a decree is moved.
struct DecreeSitting {
  Hero king;
  City city;                       // its owner is the faction that moves the decree
  std::vector<Hero> proposers;     // those who have acted are passed over
  std::vector<Id> lords;           // not yet dealt with; those who are gone are passed over
  std::vector<Id> lordsDealtWith;  // they stand in the lists, and cannot be chosen
};
