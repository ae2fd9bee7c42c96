#pragma once
// Picking officers from a list that the caller has prepared. Cancelling calls nothing.
#include <functional>
#include <vector>

#include "store/records.hpp"

struct OfficerChoice {
  enum Order { byName, byCloseness, asGiven };
  std::vector<Hero> heroes;
  std::vector<Hero> chosen;  // at first; those who are not in the list stay chosen until the choice is replaced
  bool several = false;      // else one or none
  Order order = byName;
  std::string title = "选择人物";
  City place;                                   // whose officials they are: where there are none, it is told why
  std::function<std::string(Hero)> note, dead;  // what he is good for here, in place of his traits; why he cannot go
};
// The picker checks nothing: how many and whom is the caller's business.
void pickOfficers(OfficerChoice choice, std::function<void(const std::vector<Hero>&)> confirmed);
