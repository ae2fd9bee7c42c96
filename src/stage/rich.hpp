#pragma once
// Writing rich text.
#include <string>
#include <string_view>

namespace stage {

/// The words in a colour, 0xRRGGBB.
std::string coloured(std::string_view words, unsigned colour);

}  // namespace stage
