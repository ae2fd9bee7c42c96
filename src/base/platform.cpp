// Everything that differs from one operating system to the next.
#include "base/platform.hpp"

std::filesystem::path applicationFolder() {
  static const auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
  return folder;
}
