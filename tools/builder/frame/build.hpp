// Runs steps: shares their jobs out to threads, takes from the cache what is there, and keeps the asset folder in step.
#pragma once
#include <span>

#include "builder/frame/step.hpp"

namespace builder {

struct StepEntry {
  std::string name, about;
  std::function<void(Step&)> plan;
  bool checks = false;  // reads what the others made: runs after them, and only if they found no fault
};

struct Settings {
  fs::path content, assets, cache;
  int threads = 1;
  std::string only;  // jobs whose name lacks this are left as they are
  std::function<void(size_t done, size_t all)> progress;
};

struct Outcome {
  size_t made = 0, written = 0, fromCache = 0, unchanged = 0;
  std::vector<std::string> faults;
};

// Files that one of these steps made earlier and makes no longer are removed.
Outcome build(std::span<const StepEntry> steps, const Settings&);

}  // namespace builder
