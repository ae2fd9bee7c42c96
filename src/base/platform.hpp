#pragma once
#include <filesystem>
#include <string>

// The folder of the running program. What the game ships with lies in its asset/.
std::filesystem::path applicationFolder();

// Where the player keeps his files: the storage root of a desktop.
std::filesystem::path documentsFolder();

// The operating system in a few words.
std::string systemDescription();
