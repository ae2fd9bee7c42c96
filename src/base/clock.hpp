#pragma once
#include <chrono>
#include <string>

// The player's wall clock, for names and stamps. No rule may depend on it.

struct LocalTime {
  int year, month, day, hour, minute, second;  // month and day count from 1
};
LocalTime localTime(std::chrono::system_clock::time_point moment = std::chrono::system_clock::now());

// 2025-03-05 09:07:02
std::string timeText(LocalTime time = localTime());

// 20250305090702
std::string getFileName2RandomTime(LocalTime time = localTime());
