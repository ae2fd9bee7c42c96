#pragma once
// A ZIP archive in memory, unpacked entry by entry. It may be anybody's.
#include <cstdint>
#include <filesystem>
#include <string>

struct zip;

class Archive {
 public:
  struct Limits {
    std::size_t entries = 20000;
    std::uint64_t entryBytes = 256 << 20, allBytes = 2ull << 30;
  };
  // One with too many entries, or with a name that would lead out of its folder, is unreadable as a whole.
  explicit Archive(std::string bytes) : Archive(std::move(bytes), Limits()) {}
  Archive(std::string bytes, Limits limits);
  ~Archive();
  Archive(const Archive&) = delete;

  bool isReadable() const { return zip_; }
  size_t size() const;
  bool isFolder(size_t entry) const { return name(entry).ends_with('/'); }

  // Writes an entry below a folder; false when it could not, or inflates beyond the limits. The litter of file managers
  // is passed over, which is no failure.
  bool unpack(size_t entry, const std::filesystem::path& folder);

 private:
  std::string name(size_t entry) const;
  bool isHarmless() const;

  std::string bytes_;
  Limits limits_;
  std::uint64_t inflated_ = 0;
  zip* zip_ = nullptr;
};
