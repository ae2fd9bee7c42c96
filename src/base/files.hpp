#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// All the bytes of a file; nothing when it is missing or cannot be read.
std::optional<std::string> readFile(const std::filesystem::path& file);

// Writes a file and the folders above it. What was there stays unless all of the new one was written.
bool writeFile(const std::filesystem::path& file, std::string_view bytes);
