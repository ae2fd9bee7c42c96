#pragma once
// Keeps abuse out of the names that the player types.
#include <string>
#include <string_view>

inline constexpr std::string_view DEFAULT_TEXT_FILTER = "＊＊＊";

// Replaces every listed word, from left to right. Where several begin at one place, the first of the list counts.
std::string useTextFilter(std::string_view text, std::string_view replacement = DEFAULT_TEXT_FILTER);
