#pragma once
// Reading matter in a scrolling frame.
#include <functional>
#include <string>

// A page of the operation help, by its number in texts/help/pages.jsonl. One that does not exist is an empty frame.
void openHelp(int page);

struct Description {
  std::string title = "详情";
  std::string text;
  bool html = false;
  std::function<void()> closed;  // exactly once, however it is closed
};
void openDescription(Description description);
