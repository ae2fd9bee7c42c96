#pragma once
// Writing rich text.
#include <string>
#include <string_view>

namespace stage {

// The words in a colour, 0xRRGGBB.
std::string coloured(std::string_view words, unsigned colour);
// With the pure red, green and yellow that reports use turned into the theme's, which can be read on lacquer.
std::string softened(std::string rich);
// Plain words that no line ends within.
std::string unbroken(std::string_view words);

}  // namespace stage
