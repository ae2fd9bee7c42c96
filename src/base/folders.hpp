#pragma once
#include <filesystem>
#include <string>

// Where things lie. What the game ships with is in the application's asset/; all that it writes is in the data folder
// under the storage root. Until start-up has set that root, the paths under it are empty.

void setStorageRoot(const std::filesystem::path& folder);
std::filesystem::path storageRoot();

std::filesystem::path shippedAssetFolder();
std::filesystem::path dataFolder();
std::filesystem::path dataAssetFolder();  // downloaded packages and the lists that the player changes
std::filesystem::path saveFolder();
std::filesystem::path customFolder();  // scenarios made in the editor
std::filesystem::path logFile();
std::filesystem::path autoSaveFile(int partOfMonth);  // 0 to 2

// A name inside a folder, whether or not it exists; empty when the name would lead out of the folder.
std::filesystem::path pathInside(const std::filesystem::path& folder, const std::filesystem::path& name);

// The same, but empty too when nothing is there.
std::filesystem::path getFilePath(const std::filesystem::path& folder, const std::filesystem::path& name);

// An asset: the data folder's copy before the shipped one; empty when there is neither.
std::filesystem::path getFilePath2(const std::filesystem::path& asset);

// A file of the save folder, which is created; whether or not the file exists.
std::filesystem::path getSavePath(const std::filesystem::path& name);

// A file of the save folder; empty when it does not exist.
std::filesystem::path getSavePath2(const std::filesystem::path& name);

// "Save.20250305090702.sqlite", or with "-2" and so on behind the time: never the name of a save that exists.
std::string getNewSaveFileName();

// A scenario or a save: an absolute path, or one under the storage root, among the assets or in the save folder.
// Empty when it is nowhere.
std::filesystem::path findDatabase(const std::filesystem::path& name);
