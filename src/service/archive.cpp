#include "service/archive.hpp"

#include <zip.h>

#include <algorithm>

#include "base/files.hpp"
#include "base/folders.hpp"

namespace fs = std::filesystem;

Archive::Archive(std::string bytes) : bytes_(std::move(bytes)) {
  if (bytes_.empty()) return;  // the library would take that for a new archive
  zip_source_t* source = zip_source_buffer_create(bytes_.data(), bytes_.size(), 0, nullptr);
  zip_ = zip_open_from_source(source, ZIP_RDONLY, nullptr);
  if (!zip_) zip_source_free(source);
}

Archive::~Archive() {
  if (zip_) zip_discard(zip_);
}

size_t Archive::size() const { return zip_ ? size_t(zip_get_num_entries(zip_, 0)) : 0; }

std::string Archive::name(size_t entry) const {
  const char* name = zip_get_name(zip_, entry, 0);
  return name ? name : "";
}

bool Archive::unpack(size_t entry, const fs::path& folder) const {
  const fs::path inside = name(entry);
  const fs::path target = pathInside(folder, inside);
  const bool climbs = std::find(inside.begin(), inside.end(), "..") != inside.end();
  if (target.empty() || climbs || name(entry).find(".DS_Store") != std::string::npos) return true;
  if (isFolder(entry)) {
    std::error_code error;
    fs::create_directories(target, error);
    return !error;
  }
  const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(zip_, entry, 0), zip_fclose);
  if (!file) return false;
  std::string content;
  char buffer[1 << 16];
  zip_int64_t read = 0;
  while ((read = zip_fread(file.get(), buffer, sizeof buffer)) > 0) content.append(buffer, size_t(read));
  return read == 0 && !replaceFile(target, content);
}
