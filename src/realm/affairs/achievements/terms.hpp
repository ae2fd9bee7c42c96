#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/id.hpp"
#include "store/json.hpp"

// Reading the conditions and rewards of the tables: objects whose keys are all optional.

std::optional<JsonIn> findKey(JsonIn object, std::string_view key);
// The elements of a list, none of anything else.
std::vector<JsonIn> elementsOf(JsonIn list);
// The codes of a list; a single text counts as a list of one.
std::vector<Id> idsOf(JsonIn value);
// The first of them.
Id idOf(JsonIn value);

// Targets and rewards are round numbers, and read so: "50万", "1.2亿".
std::string roundAmount(double amount);
