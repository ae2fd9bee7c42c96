#include "stage/utf8.hpp"

#include <glib.h>

namespace stage::utf8 {

std::string mended(std::string text) {
  const char* end = text.data() + text.size();
  for (const char* at = text.data(); !g_utf8_validate(at, end - at, &at);) text[size_t(at - text.data())] = '?';
  return text;
}

char32_t codeOf(const std::string& letter) { return g_utf8_get_char(letter.c_str()); }

bool isControl(const std::string& letter) {
  const GUnicodeType type = g_unichar_type(codeOf(letter));
  return type == G_UNICODE_CONTROL || type == G_UNICODE_FORMAT || type == G_UNICODE_LINE_SEPARATOR ||
         type == G_UNICODE_PARAGRAPH_SEPARATOR;
}

}  // namespace stage::utf8
