// Everything that differs from one operating system to the next.
#include "base/platform.hpp"

#include <dlfcn.h>
#include <fcntl.h>
#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cerrno>
#include <cstdint>
#include <cstdlib>
#include <new>

#include "base/pages.hpp"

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

static std::error_code lastError() { return {errno, std::generic_category()}; }

std::error_code writeThrough(const std::filesystem::path& file, std::string_view bytes, Readers readers) {
  const int handle = open(file.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_NOFOLLOW | O_CLOEXEC,
                          readers == Readers::anybody ? 0666 : 0600);
  if (handle < 0) return lastError();
  std::error_code error;
  while (!bytes.empty() && !error) {
    const ssize_t written = write(handle, bytes.data(), bytes.size());
    if (written >= 0) bytes.remove_prefix(written);
    else if (errno != EINTR) error = lastError();
  }
  if (!error && fsync(handle) != 0) error = lastError();
  if (close(handle) != 0 && !error) error = lastError();
  return error;
}

void syncFolder(const std::filesystem::path& folder) {
  const int handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (handle < 0) return;
  fsync(handle);
  close(handle);
}

bool isHidden(const std::filesystem::path& file) { return file.filename().string().starts_with('.'); }

void whenDisplayIsLost(void (*act)()) {
  using Handler = int (*)(void*);
  static void (*last)();
  last = act;
  void* x11 = dlopen("libX11.so.6", RTLD_NOW | RTLD_NOLOAD);  // only if the window is one of its own
  const auto setHandler = x11 ? reinterpret_cast<Handler (*)(Handler)>(dlsym(x11, "XSetIOErrorHandler")) : nullptr;
  if (setHandler)
    setHandler([](void*) {
      last();
      return 0;
    });
}

void returnLargeBlocks() {
  mallopt(M_MMAP_THRESHOLD, 2 << 20);
  mallopt(M_TRIM_THRESHOLD, 4 << 20);
}

static constexpr std::size_t largePage = 2 << 20;

Pages::Pages(std::size_t room, Fetch fetch) : room(room), length(room < largePage ? room : room + largePage) {
  const bool isSmall = room < largePage;
  const int populate = isSmall && fetch == atOnce ? MAP_POPULATE : 0;
  start = mmap(nullptr, length, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS | MAP_NORESERVE | populate, -1, 0);
  if (start == MAP_FAILED) throw std::bad_alloc();
  if (isSmall) return;
  madvise(data(), room, MADV_HUGEPAGE);
  // What still lies on small pages comes faster all at once.
  if (fetch == atOnce) madvise(data(), room, MADV_POPULATE_WRITE);
}

Pages::~Pages() { munmap(start, length); }

unsigned char* Pages::data() const {
  const std::size_t beyond = reinterpret_cast<std::uintptr_t>(start) % largePage;
  return static_cast<unsigned char*>(start) + (length > room && beyond ? largePage - beyond : 0);
}
