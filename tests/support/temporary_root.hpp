#pragma once
#include <filesystem>
#include <string>

// An empty folder that is the storage root for as long as this lives, and is then removed.
class TemporaryRoot {
 public:
  TemporaryRoot();
  ~TemporaryRoot();
  TemporaryRoot(const TemporaryRoot&) = delete;

  std::filesystem::path operator/(const std::filesystem::path& name) const { return folder / name; }
  // What has been written to the error log so far.
  std::string log() const;

  const std::filesystem::path folder;

 private:
  const std::filesystem::path formerRoot;
};
