#pragma once
#include <unordered_map>

#include "base/id.hpp"

class StoryInfo;

// A table of the realm, a line a year.
class YearlyLines {
 public:
  // Prints the head and the first line.
  explicit YearlyLines(const StoryInfo& story);
  void print();

 private:
  // The main cities that have another owner than at the last line.
  int countTaken();

  const StoryInfo& story;
  std::unordered_map<Id, Id> owners;
};
