#pragma once
// What the lists of scenarios, factions and saves share: one row is chosen, by a tap or by the arrow keys.
#include "stage/list.hpp"
#include "stage/put.hpp"

class ChoiceList {
 public:
  // `quiet`: the colour of a row's lesser words; 0 as their style says.
  using Row = std::function<void(const stage::Put& on, int i, unsigned quiet)>;

  explicit ChoiceList(std::function<void()> changed) : changed_(std::move(changed)) {}
  int chosen() const { return chosen_; }

  // Shows the choice; one beyond the end moves to the last row.
  void fill(stage::List& list, int count, Row row);
  void choose(int i);
  // Takes effect when it is filled.
  void chooseNext(int i) { chosen_ = i; }
  bool takes(const std::string& key);

 private:
  std::function<void()> changed_;
  int count_ = 0, chosen_ = 0;
};
