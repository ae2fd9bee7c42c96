// Everything that differs from one operating system to the next.
#include "base/platform.hpp"

#include <cstdlib>

std::filesystem::path applicationFolder() {
  static const auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
  return folder;
}

std::filesystem::path documentsFolder() {
  const char* given = std::getenv("HOME");
  std::error_code missing;
  const std::filesystem::path home = given ? given : std::filesystem::current_path(missing);
  for (const char* name : {"Documents", "文档"})
    if (std::filesystem::is_directory(home / name, missing)) return home / name;
  return home;
}

// Not "Linux": that is how an Android phone describes itself.
std::string systemDescription() { return "Unix desktop"; }
