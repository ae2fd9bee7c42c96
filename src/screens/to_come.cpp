#include "screens/to_come.hpp"

#include <fmt/format.h>

#include "screens/global/messages.hpp"

void notYet(ToCome window) { alert(getNotYetText(window)); }

std::string getNotYetText(ToCome window) {
  static constexpr const char* titles[] = {
#define WINDOW(name, title) title,
      WINDOWS_TO_COME(WINDOW)
#undef WINDOW
  };
  return fmt::format("「{}」尚未开放，敬请期待。", titles[int(window)]);
}
