#pragma once
#include "store/records.hpp"

// The Condition and the Effect of a book's row. What is 0 asks nothing.
struct BookCondition {
  std::vector<Id> city;
  double xueshu = 0, buildings = 0, technology = 0, boshi = 0, offical_power = 0;
  double days = 0;
  static void fields(Fields& f);
};
struct BookEffect {
  double shengyu_add = 0, famous_add = 0;
  std::vector<Id> birth_area;
  static void fields(Fields& f);
};

// A faction's scholars compile a book.
struct Compilation {
  Id influence, book;
  double days = 0;  // in all
  static void fields(Fields& f);
};

// It is finished: its cities gain repute, and the men of its regions draw closer to the ruler.
void refreshInfluenceBook(Action action);
