#pragma once
// Picking from a list that the caller builds. Cancelling calls nothing.
#include <vector>

#include "base/id.hpp"
#include "toolkit/tables/column.hpp"

// Lists are shown by `order`, then by name; entries without an order come last, those without a name not at all.
struct ListEntry {
  std::string name;
  std::optional<double> order;
  Id id;  // the caller's, as is the next
  double value = 0;
  std::string note;  // rich, at the right
  TableCell emblem;  // its picture, flag or sign, and its colour
  std::string dead;  // why it cannot be picked: it is grey, and a tap says so
};
using ListEntries = std::vector<ListEntry>;

// One tap picks and closes. Without a callback the list only informs.
void pickOne(std::string title, ListEntries entries, std::function<void(const ListEntry&)> picked = {});

struct ListChoice {
  std::string title;
  ListEntries entries;
  ListEntries chosen;    // known by their names, which should differ
  bool several = false;  // else one or none
  bool wide = false;     // for a title and names that are whole sentences
};
// Taps change the choice, 确定 hands it over: in the order of the taps, or of the list after 全选.
void pickFromList(ListChoice choice, std::function<void(const ListEntries&)> confirmed);
