#include "screens/games/shelves.hpp"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <cstdio>

#include "base/files.hpp"
#include "base/folders.hpp"
#include "base/lists.hpp"
#include "screens/games/begin.hpp"
#include "store/custom_lists.hpp"
#include "toolkit/tables/officer_columns.hpp"

namespace fs = std::filesystem;
namespace chrono = std::chrono;

namespace {

constexpr const char* customPicture = "images/cover/cover";

std::vector<fs::path> databasesIn(const fs::path& folder) {
  return filtered(getFileListing(folder), [](const fs::path& file) { return file.extension() == ".sqlite"; });
}

Scenario customScenario(const fs::path& file) {
  const Loaded summary = loadSummary(file, ownFiles());
  if (!summary.story) return {.path = file, .name = file.stem().string(), .picture = customPicture, .custom = true};
  const ConfigRow& config = *summary.story->config;
  return {file, config.StoryName, config.StoryIntroduction, customPicture, config.GameRound, true};
}

fs::file_time_type writtenAt(const fs::path& file) {
  std::error_code unknown;
  return fs::last_write_time(file, unknown);
}

SavedGame savedGame(const fs::path& file, bool automatic) {
  const Loaded summary = loadSummary(file, ownFiles());
  SavedGame save{.path = file, .automatic = automatic, .error = summary.error};
  if (summary.story) {
    const ConfigRow& config = *summary.story->config;
    const Influence player = summary.story->player();
    save.time = config.SaveTime;
    save.scenario = config.StoryName;
    save.round = config.GameRound;
    save.faction = player ? factionCell(player) : TableCell{.text = "坐观天下"};
    save.land = config.InfluenceMap;
    save.across = ratio(config.MapX, 1. * config.MapColumns * config.MapUnitWidth);
    save.down = ratio(config.MapY, 1. * config.MapRows * config.MapUnitHeight);
  }
  if (save.time.empty()) save.time = timeText(localTime(chrono::file_clock::to_sys(writtenAt(file))));
  return save;
}

chrono::sys_days dayOf(const LocalTime& time) { return chrono::year(time.year) / time.month / time.day; }

}  // namespace

Scenarios listScenarios() {
  const Listed<StoryListRow> shipped = getStoryList();
  Scenarios scenarios{.error = shipped.error};
  for (const StoryListRow& row : shipped.rows)
    if (row.Selectable > 0)
      scenarios.all.push_back({row.Path, row.StoryName, row.Introduction, row.Thumb, row.BeginRound});
  for (const fs::path& file : databasesIn(customFolder())) scenarios.all.push_back(customScenario(file));
  return scenarios;
}

std::vector<SavedGame> listSavedGames() {
  std::vector<SavedGame> saves;
  for (const fs::path& file : databasesIn(saveFolder())) saves.push_back(savedGame(file, false));
  std::error_code unknown;
  for (int part = 0; part < roundsPerMonth; ++part)
    if (is_regular_file(autoSaveFile(part), unknown)) saves.push_back(savedGame(autoSaveFile(part), true));
  // The time within the file survives being copied; that of the file tells those of one second apart.
  std::ranges::stable_sort(saves, [](const SavedGame& one, const SavedGame& other) {
    return one.time != other.time ? one.time > other.time : writtenAt(one.path) > writtenAt(other.path);
  });
  return saves;
}

std::string spokenTime(const std::string& time, LocalTime now) {
  LocalTime then{};
  if (std::sscanf(time.c_str(), "%4d-%2d-%2d %2d:%2d", &then.year, &then.month, &then.day, &then.hour, &then.minute) !=
      5)
    return time;
  const std::string hour = fmt::format("{:02}:{:02}", then.hour, then.minute);
  const auto daysAgo = (dayOf(now) - dayOf(then)).count();
  if (daysAgo == 0) return "今天 " + hour;
  if (daysAgo == 1) return "昨天 " + hour;
  if (then.year == now.year) return fmt::format("{}月{}日 {}", then.month, then.day, hour);
  return fmt::format("{}年{}月{}日", then.year, then.month, then.day);
}
