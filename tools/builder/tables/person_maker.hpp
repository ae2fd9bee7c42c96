// Gives a nameless person a name, a face, gifts and a family.
#pragma once
#include <set>

#include "builder/tables/tables.hpp"

namespace builder {

struct Wanted {
  std::string kind;  // one of the dials' "kinds"
  const Value* city = nullptr;
  int number = 0;  // among those of his kind there; with the two it is the seed of all his draws
  bool isMinister = false;
};

// Remembers whom it has made: nobody shares a full name, and portraits are spread evenly.
class PersonMaker {
 public:
  PersonMaker(const Value& dials, const Tables&);
  void add(const Wanted&);

  Rows made;

 private:
  class Person;

  const Value& dials;
  const Tables& tables;
  const Index named, factions;
  const int startRound;
  std::set<std::string> fullNames;
  std::map<std::string, int> portraitUses;
  std::map<int, std::vector<int>> birthsByAffinity;  // of grown men
};

}  // namespace builder
