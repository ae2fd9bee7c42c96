#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

class StoryInfo;

/// Writes a story under the loading overlay. `done` gets what went wrong, or nothing.
void writeStory(std::shared_ptr<StoryInfo> story, std::filesystem::path file, std::string key,
                std::function<void(const std::string& error)> done);

/// Writes the running game under the loading overlay, tells the player how that ended, and calls back.
void saveGame(std::filesystem::path file, std::function<void(bool saved)> done);
