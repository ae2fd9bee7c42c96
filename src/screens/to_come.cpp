#include "screens/to_come.hpp"

#include <fmt/format.h>

#include "screens/global/messages.hpp"

void notYet(std::string_view window) { alert(getNotYetText(window)); }

std::string getNotYetText(std::string_view window) { return fmt::format("「{}」尚未开放，敬请期待。", window); }
