#include "builder/frame/disk.hpp"

#include <algorithm>
#include <fstream>
#include <set>
#include <stdexcept>

#include "base/files.hpp"

namespace builder {
namespace {

fs::path draftOf(const fs::path& file) {
  fs::create_directories(file.parent_path());
  const fs::path draft = file.string() + ".new";
  fs::remove(draft);
  return draft;
}

bool isOnlyRead(const fs::path& file) {
  static const std::set<fs::path> endings = {".webp", ".jpg", ".png", ".ogg", ".ttf"};
  return endings.contains(file.extension());
}

}  // namespace

std::string readBytes(const fs::path& file) {
  std::optional<std::string> bytes = readFile(file);
  if (!bytes) throw std::runtime_error(file.string() + ": cannot be read");
  return std::move(*bytes);
}

// Unlike a save it does not wait for the disk: there are thousands, and all can be made again.
void writeBytes(const fs::path& file, std::string_view bytes) {
  const fs::path draft = draftOf(file);
  std::ofstream out(draft, std::ios::binary);
  out << bytes;
  out.close();
  if (!out) throw std::runtime_error(file.string() + ": cannot be written");
  fs::rename(draft, file);
}

void placeCopy(const fs::path& from, const fs::path& to) {
  std::error_code failure;
  if (fs::equivalent(from, to, failure)) return;
  const fs::path draft = draftOf(to);
  if (isOnlyRead(to)) fs::create_hard_link(from, draft, failure);
  if (!fs::exists(draft)) fs::copy_file(from, draft);
  fs::rename(draft, to);
}

std::vector<std::string> filesBelow(const fs::path& folder) {
  std::vector<std::string> names;
  if (!fs::is_directory(folder)) return names;
  for (const auto& entry : fs::recursive_directory_iterator(folder))
    if (entry.is_regular_file()) names.push_back(entry.path().lexically_relative(folder).generic_string());
  std::ranges::sort(names);
  return names;
}

}  // namespace builder
