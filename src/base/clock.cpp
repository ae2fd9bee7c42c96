#include "base/clock.hpp"

#include <fmt/chrono.h>

LocalTime localTime(std::chrono::system_clock::time_point moment) {
  const std::tm time = fmt::localtime(std::chrono::system_clock::to_time_t(moment));
  return {time.tm_year + 1900, time.tm_mon + 1, time.tm_mday, time.tm_hour, time.tm_min, time.tm_sec};
}

std::string timeText(LocalTime time) {
  const auto [year, month, day, hour, minute, second] = time;
  return fmt::format("{:04}-{:02}-{:02} {:02}:{:02}:{:02}", year, month, day, hour, minute, second);
}

std::string getFileName2RandomTime(LocalTime time) {
  const auto [year, month, day, hour, minute, second] = time;
  return fmt::format("{:04}{:02}{:02}{:02}{:02}{:02}", year, month, day, hour, minute, second);
}
