#pragma once
#include <vector>

#include "store/records.hpp"

// Children, brothers and wives. Parents are hero.Father() and hero.Mother(); a marriage is noted with the husband only.

// His or her children who are born, the dead included.
std::vector<Hero> getChildren(Hero hero);
// The grown children of his father, he himself among them.
std::vector<Hero> getBrother(Hero hero);
// The generations of his father's line from the eldest forefather down, each in order of birth.
std::vector<std::vector<Hero>> getFamilyTree(Hero hero);

// His wives.
std::vector<Hero> getCouple(Hero husband);
bool isCouple(Hero husband, Hero wife);
bool isWife(Hero husband, Id wife);
// A woman's husband, dead or alive.
Hero getHusband(Hero wife);
// Of one family name, parent and child, or children of one parent: those do not marry.
bool isCloseKin(Hero one, Hero other);
// A living woman who is old enough to marry and has neither husband nor child.
bool isMiss(Hero hero);
// A ruler keeps up to twelve wives, any other man four, a eunuch none; the dead do not count.
bool hasRoomForWife(Hero man);
// From marriageAge to seventy.
bool isOfAgeToWoo(Hero man);
// A woman from marriageAge to forty-nine.
bool isOfAgeToBear(Hero woman);
// Marries two of different sex, both of marriageAge and no eunuch; says whether it did.
bool addCouple(Hero husband, Hero wife);

// Whether he has a child, a father or a spouse: those keep their place in the family trees when they are dead.
bool hasKin(Hero hero);
