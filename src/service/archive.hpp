#pragma once
// A ZIP archive in memory, unpacked entry by entry.
#include <filesystem>
#include <string>

struct zip;

class Archive {
 public:
  explicit Archive(std::string bytes);
  ~Archive();
  Archive(const Archive&) = delete;

  bool isReadable() const { return zip_; }
  size_t size() const;
  bool isFolder(size_t entry) const { return name(entry).ends_with('/'); }

  // Writes an entry below a folder; false when it could not. Litter of file managers and names that would lead out of
  // the folder are passed over, which is no failure.
  bool unpack(size_t entry, const std::filesystem::path& folder) const;

 private:
  std::string name(size_t entry) const;
  std::string bytes_;
  zip* zip_ = nullptr;
};
