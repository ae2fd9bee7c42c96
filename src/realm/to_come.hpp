#pragma once
#include <string_view>
#include <vector>

// A process that the game already calls in its place, and that does nothing yet.
struct ToCome {
  std::string_view subject, name;
};
const std::vector<ToCome>& stillToCome();
