#pragma once
// Asks for a name or an introduction. What is typed passes the word filter, and blanks alone are handed over as nothing;
// all other checks are the caller's.
#include <functional>
#include <string>

struct TextRequest {
  std::string title = "请输入...";
  std::string text;         // at first; shown and handed back unfiltered until it is edited
  std::size_t longest = 0;  // characters that can be typed; 0: no limit
  std::string allowed;      // characters; empty: all
  bool secret = false;
  bool severalLines = false;
  std::function<void()> closed;  // exactly once, confirmed or not
};
void askForText(TextRequest request, std::function<void(const std::string&)> confirmed);
