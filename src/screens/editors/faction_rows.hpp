#pragma once
// A faction of a scenario as a row of buttons, each of which shows something and changes it.
#include <span>

#include "screens/editors/refresh.hpp"
#include "stage/put.hpp"
#include "store/records.hpp"
#include "toolkit/dialogs/list_picker.hpp"

struct FactionCell {
  const char* name;  // of its button
  const char* head;
  double width;
  std::string (*text)(Influence);                   // empty: marked as not set yet
  void (*edit)(Influence, const Refresh& changed);  // none: it only shows
  bool isColour = false;
};

// All that a faction is and holds.
std::span<const FactionCell> factionCells();

std::vector<Id> idsOf(const ListEntries& entries);

void putFactionHeads(stage::Holder& holder, std::span<const FactionCell> cells);
void putFactionRow(stage::Node& row, std::span<const FactionCell> cells, Influence faction, const Refresh& changed);
