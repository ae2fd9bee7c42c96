#pragma once
#include "store/records.hpp"

// A faction's scholars compile a book.
struct Compilation {
  Id influence, book;
  double days = 0;  // in all
  static void fields(Fields& f);
};

// It is finished: its cities gain repute, and the men of its regions draw closer to the ruler.
void refreshInfluenceBook(Action action);
