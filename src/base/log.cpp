#include "base/log.hpp"

#include <fmt/format.h>

#include <fstream>

#include "base/clock.hpp"
#include "base/folders.hpp"
#include "base/text.hpp"

void Log(std::string_view text) {
  const std::filesystem::path file = logFile();
  if (file.empty()) return;
  std::error_code ignored;
  std::filesystem::create_directories(file.parent_path(), ignored);
  const auto [year, month, day, hour, minute, second] = localTime();
  std::ofstream(file, std::ios::app | std::ios::binary)
      << fmt::format("{}-{}-{} {}:{}:{}{}\n", year, month, day, hour, minute, second, ReplaceAll(text, "\n", " "));
}
