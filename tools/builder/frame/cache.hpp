// Finished work, a folder a key, shared by all checkouts of a machine and by builders that run at the same time.
#pragma once
#include <chrono>
#include <cstdint>
#include <functional>
#include <optional>

#include "builder/frame/disk.hpp"
#include "builder/frame/key.hpp"

namespace builder {

using Make = std::function<void(const fs::path& folder)>;

class Cache {
 public:
  explicit Cache(fs::path folder);
  // kaldora3/builder in the user's cache folder.
  static fs::path usualFolder();

  enum class IfBusy { wait, leave };
  struct Entry {
    fs::path folder;
    bool madeNow;
  };
  // The key's folder, which `make` fills first if nobody has. Nothing when another hand is at it and we may leave.
  // What a `make` that throws has written is not kept.
  std::optional<Entry> fetch(const Key&, const Make& make, IfBusy) const;
  // Notes that a checkout still uses the entry.
  void touch(const Key&) const;
  // Drops the entries longest unused until the rest takes `bytes` at most, sparing those that a builder may be reading.
  void trim(std::uintmax_t bytes, std::chrono::minutes spared = std::chrono::minutes(15)) const;

 private:
  fs::path root;
};

}  // namespace builder
