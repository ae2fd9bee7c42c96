#pragma once
#include <filesystem>
#include <functional>

/// Writes the running game under the loading overlay, tells the player how that ended, and calls back.
void saveGame(std::filesystem::path file, std::function<void(bool saved)> done);
