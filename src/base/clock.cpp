#include "base/clock.hpp"

#include <fmt/chrono.h>

LocalTime localTime() {
  const std::tm now = fmt::localtime(std::time(nullptr));
  return {now.tm_year + 1900, now.tm_mon + 1, now.tm_mday, now.tm_hour, now.tm_min, now.tm_sec};
}

std::string timeText(LocalTime time) {
  const auto [year, month, day, hour, minute, second] = time;
  return fmt::format("{:04}-{:02}-{:02} {:02}:{:02}:{:02}", year, month, day, hour, minute, second);
}

std::string getFileName2RandomTime(LocalTime time) {
  const auto [year, month, day, hour, minute, second] = time;
  return fmt::format("{:04}{:02}{:02}{:02}{:02}{:02}", year, month, day, hour, minute, second);
}
