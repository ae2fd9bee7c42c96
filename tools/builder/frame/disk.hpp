// Files as the builder needs them. Every failure is thrown, with the file's name.
#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace builder {

namespace fs = std::filesystem;

std::string readBytes(const fs::path&);
// Makes the folders on the way, and replaces the old file only when the new one is whole.
void writeBytes(const fs::path&, std::string_view bytes);
// The same for a copy. Pictures, sounds and typefaces, which nobody writes to, share their bytes where the disk can.
void placeCopy(const fs::path& from, const fs::path& to);
// Paths from that folder, sorted; none when it is missing.
std::vector<std::string> filesBelow(const fs::path& folder);

}  // namespace builder
