#include "base/markup.hpp"

#include <algorithm>

#include "base/text.hpp"

std::string withoutMarkup(std::string_view words) { return ReplaceAll(words, "<", "＜"); }

std::string asName(std::string_view words) {
  std::string name = withoutMarkup(words);
  std::ranges::replace_if(
      name, [](unsigned char letter) { return letter < ' '; }, ' ');
  return name;
}
