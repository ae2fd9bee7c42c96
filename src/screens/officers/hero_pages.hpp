#pragma once
// What the pages of an officer's details list.
#include "store/records.hpp"
#include "toolkit/tables/facts.hpp"
#include "toolkit/tables/table_of.hpp"

// A skill, a formation or a feat that is his alone.
struct Art {
  Id id;
  std::string name, kind, sign, grade;
  double level = 0, uses = 0, kills = 0;
};
// His feats first, then what he knows best.
std::vector<Art> getArts(Hero hero);

// Somebody, and what he is to the officer.
struct Acquaintance {
  Hero hero;
  std::string bond;
};
// Parents, spouses and children, then his father's line, then his clan; everybody once.
std::vector<Acquaintance> getKin(Hero hero);
// His lord, sworn brothers, comrades, the rulers whom he hates, and those of his faction who are most of his mind.
std::vector<Acquaintance> getAcquaintances(Hero hero);

TableSource artsTable(Hero hero);
TableSource kinTable(Hero hero);
TableSource acquaintanceTable(Hero hero);
TableSource lifeTable(Hero hero);
TableSource estateTable(Hero hero);
std::vector<FactGroup> lifeFacts(Hero hero);
