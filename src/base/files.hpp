#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <system_error>
#include <vector>

// Files as wholes. Nothing here throws.

// Nothing when it cannot be read, or is larger than any file of the game (512 MB).
std::optional<std::string> readFile(const std::filesystem::path& file);

// Writes beside the file and renames: whenever the process dies, the old content or the new one stands there.
// Missing folders are made.
std::error_code replaceFile(const std::filesystem::path& file, std::string_view bytes);
// The same for a file that holds a secret: no other user can read it.
std::error_code replacePrivateFile(const std::filesystem::path& file, std::string_view bytes);

// The name is relative to the folder; one that leads out of it, also by a link, is refused.
bool DeleteFile(const std::filesystem::path& folder, const std::filesystem::path& name);

// The visible files and folders of the folder, or of one inside it, by name.
std::vector<std::filesystem::path> getFileListing(const std::filesystem::path& folder,
                                                  const std::filesystem::path& inner = {});
