#pragma once
// Beginning a book. It costs nothing, but each one asks more of the faction's learning. Its end: actions/books.hpp.
#include "realm/throne/rites/requirement.hpp"
#include "store/records.hpp"

struct BookRow;

struct BookProject {
  enum State { barred, ready, running, finished };
  const BookRow* book;
  State state;
  Requirements requirements;
  double days, daysLeft;
  double fame, repute;  // that it brings the faction, and each of its cities
};

// All books, in table order.
std::vector<BookProject> getBookProjects(Influence faction);
// False when it is not ready.
bool beginBook(Influence faction, Id book);
