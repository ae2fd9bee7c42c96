#pragma once
// The scenario editor. It changes the story in memory; only saving reaches a file.
#include <filesystem>
#include <memory>

#include "screens/editors/refresh.hpp"
#include "store/records.hpp"

// Without a `file`, the first save makes a new one in the custom folder. `saved` is called after each that succeeds.
void openScenarioEditor(std::shared_ptr<StoryInfo> story, std::filesystem::path file, Refresh saved);

void openScenarioRelations(StoryInfo& story);
void openCityRenaming(StoryInfo& story);
