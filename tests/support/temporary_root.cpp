/*
 * Gives a test its own storage root and puts the former one back afterwards.
 */
#include "support/temporary_root.hpp"

#include <random>

#include "base/files.hpp"
#include "base/folders.hpp"

namespace fs = std::filesystem;

static fs::path newFolder() {
  for (std::random_device device;;)
    if (const fs::path folder = fs::temp_directory_path() / ("kaldora-" + std::to_string(device()));
        fs::create_directory(folder))
      return folder;
}

TemporaryRoot::TemporaryRoot() : folder(newFolder()), formerRoot(storageRoot()) { setStorageRoot(folder); }

TemporaryRoot::~TemporaryRoot() {
  setStorageRoot(formerRoot);
  // A failed removal is ignored, since a destructor must not throw.
  std::error_code ignored;
  fs::remove_all(folder, ignored);
}

std::string TemporaryRoot::log() const { return readFile(logFile()).value_or(""); }
