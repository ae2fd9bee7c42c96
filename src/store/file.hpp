#pragma once
#include <filesystem>
#include <memory>
#include <string>

#include "base/steps.hpp"
#include "store/check.hpp"
#include "store/story.hpp"

// A game from and to its file. Nothing here throws, and every failure is written to the error log.

struct Loaded {
  std::unique_ptr<StoryInfo> story;  // none: the file is missing, damaged or another account's
  std::string error;                 // why not, for the player
  std::string detail;                // and for a developer
  std::vector<Fault> faults;         // single values that did not fit; the game can do without them
};

struct LoadOptions {
  std::string key;               // the account's, for a save that was written under it
  std::filesystem::path assets;  // where the reference database lies, if not among the game's assets
};

// Reads a scenario or a save (found by findDatabase) and its reference database into a fresh game.
Loaded loadStory(const std::filesystem::path& name, const LoadOptions& options = {});

// Only its config and its factions, for a list of games. Such a game refuses to be saved.
Loaded loadSummary(const std::filesystem::path& name, const LoadOptions& options = {});

// Writes the game; whatever happens, the old file or the new one stands there, whole. The steps carry the progress
// text; the game must not change until they are done. Then `error` is empty, or what the player is to be told.
Steps saveStory(StoryInfo& story, std::filesystem::path file, std::string& error, std::string key = "");

// The same without a pause; gives the error.
[[nodiscard]] std::string saveData(StoryInfo& story, const std::filesystem::path& file, std::string key = "");
