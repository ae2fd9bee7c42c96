#include "stage/rich.hpp"

#include <fmt/format.h>

namespace stage {

std::string coloured(std::string_view words, unsigned colour) {
  return fmt::format("<font color='#{:06X}'>{}</font>", colour, words);
}

}  // namespace stage
