/*
 * Remembers which row is chosen; choose() only reports a change, and the new mark appears when
 * fill() runs again.
 */
#include "toolkit/tables/choice_list.hpp"

#include <algorithm>

#include "stage/theme.hpp"

void ChoiceList::fill(stage::List& list, int count, Row row) {
  constexpr double gap = 8, barRoom = 16;
  count_ = count;
  // With 4 rows a choice of 9 becomes 3; an empty list gives 0.
  chosen_ = std::max(0, std::min(chosen_, count - 1));
  list.tapped = [this](int i) { choose(i); };
  list.refill(count, [this, &list, row = std::move(row)](stage::Node& node, int i) {
    const stage::Put on(node);
    on.skin({0, 0, list.w - barRoom, list.rowHeight - gap}, i == chosen_ ? "item.on" : "item");
    row(on, i, i == chosen_ ? stage::theme::onVermilion : 0);
  });
  list.reveal(chosen_);
}

void ChoiceList::choose(int i) {
  // Steps past either end are dropped, so the arrow keys do not wrap around.
  if (i < 0 || i >= count_ || i == chosen_) return;
  chosen_ = i;
  changed_();
}

bool ChoiceList::takes(const std::string& key) {
  if (key != "Up" && key != "Down") return false;
  choose(chosen_ + (key == "Up" ? -1 : 1));
  return true;
}
