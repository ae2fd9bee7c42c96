#pragma once
#include <vector>

#include "base/id.hpp"
#include "base/text.hpp"

// The IDs of a text with commas between them: for tables of names, which cannot be constants.
inline std::vector<Id> splitIds(std::string_view text) {
  std::vector<Id> ids;
  eachPart(text, [&](std::string_view part) { ids.emplace_back(part); });
  return ids;
}
