/*
 * Works through the table of fields that the derived drafts fill. Applying first gathers the
 * changed fields and raises their markers, then runs their writes in table order.
 */
#include "realm/game/editing/draft.hpp"

#include <algorithm>
#include <stdexcept>

#include "realm/world/common/game_rules.hpp"

const char* riseOrFall(double change) { return change < 0 ? "减少" : "增加"; }

const EditField& EditDraft::field(std::string_view name) const {
  const auto found = std::ranges::find(fields_, name, &EditField::name);
  if (found == fields_.end()) throw std::out_of_range("no field to edit: " + std::string(name));
  return *found;
}

bool EditDraft::isChanged() const { return std::ranges::any_of(fields_, &EditField::isChanged); }

std::string EditDraft::why() const { return isChanged() ? "" : "尚未有任何修改。"; }

// Fields without a differs function are skipped, as isChanged is false for them. The pointers lead
// into fields_, so no field may be added while they are in use.
std::vector<const EditField*> EditDraft::raiseMarkers() const {
  std::vector<const EditField*> changed;
  for (const EditField& one : fields_) {
    if (!one.isChanged()) continue;
    changed.push_back(&one);
    (one.marker == EditMarker::data ? setModifyData : setModifyPreference)(story, 1);
  }
  return changed;
}

ChangeLines EditDraft::apply() {
  ChangeLines lines;
  // Judged before anything is written: one write may move the bounds of another value.
  for (const EditField* one : raiseMarkers()) one->write(lines);
  return lines;
}
