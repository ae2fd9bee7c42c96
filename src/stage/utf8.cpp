#include "stage/utf8.hpp"

#include <glib.h>

namespace stage::utf8 {

std::string mended(std::string text) {
  const char* end = text.data() + text.size();
  for (const char* at = text.data(); !g_utf8_validate(at, end - at, &at);) text[size_t(at - text.data())] = '?';
  return text;
}

char32_t codeOf(const std::string& letter) { return g_utf8_get_char(letter.c_str()); }

}  // namespace stage::utf8
