#include "builder/frame/cache.hpp"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <system_error>

namespace builder {
namespace {

// One byte of one file stands for each key. The system frees it when its holder dies, and threads exclude one another
// just as programs do.
class KeyLock {
 public:
  KeyLock(const fs::path& root, const std::string& hex, Cache::IfBusy ifBusy)
      : file(open((root / "locks").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0666)) {
    if (file < 0) throw std::system_error(errno, std::generic_category(), root.string());
    struct flock range = {};
    range.l_type = F_WRLCK;
    range.l_start = std::strtoll(hex.substr(0, 15).c_str(), nullptr, 16);
    range.l_len = 1;
    const int command = ifBusy == Cache::IfBusy::wait ? F_OFD_SETLKW : F_OFD_SETLK;
    do held = fcntl(file, command, &range) == 0;
    while (!held && errno == EINTR);
    if (held || errno == EAGAIN || errno == EACCES) return;
    const int failure = errno;
    close(file);
    throw std::system_error(failure, std::generic_category(), root.string());
  }
  KeyLock(const KeyLock&) = delete;
  ~KeyLock() { close(file); }
  explicit operator bool() const { return held; }

 private:
  int file;
  bool held = false;
};

struct Stored {
  fs::file_time_type used;
  fs::path folder;
  std::uintmax_t bytes = 0;
};

// Other builders add and drop entries meanwhile: what vanishes is passed over.
std::vector<Stored> storedIn(const fs::path& root) {
  std::vector<Stored> all;
  for (const auto& entry : fs::directory_iterator(root)) try {
      if (!entry.is_directory()) continue;
      Stored stored{entry.last_write_time(), entry.path()};
      for (const std::string& name : filesBelow(entry)) stored.bytes += fs::file_size(entry.path() / name);
      all.push_back(std::move(stored));
    } catch (const fs::filesystem_error&) {
    }
  return all;
}

}  // namespace

Cache::Cache(fs::path folder) : root(std::move(folder)) { fs::create_directories(root); }

fs::path Cache::usualFolder() {
  const char* caches = std::getenv("XDG_CACHE_HOME");
  const char* home = std::getenv("HOME");
  if (caches && *caches) return fs::path(caches) / "kaldora3/builder";
  return (home ? fs::path(home) / ".cache" : fs::temp_directory_path()) / "kaldora3/builder";
}

std::optional<Cache::Entry> Cache::fetch(const Key& key, const Make& make, IfBusy ifBusy) const {
  const KeyLock lock(root, key.hex(), ifBusy);
  if (!lock) return std::nullopt;
  const fs::path folder = root / key.hex();
  const bool missing = !fs::exists(folder);
  if (missing) {
    const fs::path draft = folder.string() + ".new";
    fs::remove_all(draft);
    fs::create_directory(draft);
    make(draft);
    fs::rename(draft, folder);
  }
  touch(key);
  return Entry{folder, missing};
}

void Cache::touch(const Key& key) const {
  std::error_code dropped;
  fs::last_write_time(root / key.hex(), fs::file_time_type::clock::now(), dropped);
}

void Cache::trim(std::uintmax_t bytes, std::chrono::minutes spared) const {
  std::vector<Stored> all = storedIn(root);
  std::ranges::sort(all, std::greater(), &Stored::used);
  const auto lately = fs::file_time_type::clock::now() - spared;
  std::uintmax_t kept = 0;
  for (const Stored& stored : all) {
    kept += stored.bytes;
    if (kept <= bytes || stored.used > lately) continue;
    const KeyLock lock(root, stored.folder.filename(), IfBusy::leave);
    if (!lock) continue;
    // Renamed first, so that an entry is never found half removed.
    const fs::path doomed = fs::path(stored.folder).replace_extension(".old");
    std::error_code gone;
    fs::rename(stored.folder, doomed, gone);
    fs::remove_all(doomed, gone);
  }
}

}  // namespace builder
