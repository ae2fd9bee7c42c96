#include "screens/to_come.hpp"

#include <fmt/format.h>

#include "screens/global/messages.hpp"

void notYet(std::string_view window) { alert(getNotYetText(window)); }

void notYet(std::string_view window, const std::string& happened, std::function<void()> closed) {
  alert(happened + "\n" + getNotYetText(window), std::move(closed));
}

std::string getNotYetText(std::string_view window) { return fmt::format("「{}」尚未开放，敬请期待。", window); }
