#pragma once
// The scenarios and saves that lie on this computer, as far as a list needs to know them.
#include <filesystem>
#include <vector>

#include "base/clock.hpp"
#include "toolkit/tables/column.hpp"

struct Scenario {
  std::filesystem::path path;
  std::string name, introduction, picture;
  std::optional<int> round;  // none: its file cannot be read
  bool custom = false;
};

struct Scenarios {
  std::vector<Scenario> all;  // the shipped ones first
  std::string error;          // for the player, when those could not be listed
};
Scenarios listScenarios();

struct SavedGame {
  std::filesystem::path path;
  bool automatic = false;
  std::string time;   // as timeText() writes it
  std::string error;  // for the player; then nothing below is known
  std::string scenario;
  int round = 0;
  TableCell faction;              // without a flag: the player watched
  std::string land;               // a picture of the whole map
  double across = .5, down = .5;  // where on it the player looked, in shares of its sides
};

// The autosaves and the files of the save folder, the newest first.
std::vector<SavedGame> listSavedGames();

// A time of timeText() as one says it: "今天 21:40", "12月21日 20:05", "2024年3月5日".
std::string spokenTime(const std::string& time, LocalTime now = localTime());
