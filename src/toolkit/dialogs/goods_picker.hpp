#pragma once
// Picking one kind of good, with a tab for each style. Cancelling calls nothing.
#include <functional>
#include <string>
#include <vector>

#include "base/id.hpp"

class StoryInfo;

struct GoodsChoice {
  const StoryInfo& story;
  std::string title;
  std::vector<Id> goods;
  std::vector<Id> styles;  // of its tabs; none: all that the goods have
  bool mayClear = false;   // 清除 answers with no good
};
void pickGood(GoodsChoice choice, std::function<void(Id good)> picked);
