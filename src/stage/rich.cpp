#include "stage/rich.hpp"

#include <fmt/format.h>

#include "base/text.hpp"
#include "stage/theme.hpp"

namespace stage {

std::string coloured(std::string_view words, unsigned colour) {
  return fmt::format("<font color='#{:06X}'>{}</font>", colour, words);
}

std::string softened(std::string rich) {
  constexpr std::pair<const char*, unsigned> softer[] = {
      {"#FF0000", theme::foe}, {"#00FF00", theme::friendly}, {"#FFFF00", theme::own}};
  for (const auto& [pure, soft] : softer) rich = ReplaceAll(rich, pure, fmt::format("#{:06X}", soft));
  return rich;
}

std::string unbroken(std::string_view words) {
  constexpr const char* wordJoiner = "\u2060";
  return join(characters(words), wordJoiner);
}

}  // namespace stage
