/*
 * Walks through folders from the storage root and hands the picked picture over as a surface. Each
 * folder has its own table window; picking a folder removes that window and browses the next. A
 * picture has to pass the size limit and then load before the window goes, so a refusal leaves the
 * list open.
 */
#include "toolkit/dialogs/picture_file.hpp"

#include "base/files.hpp"
#include "base/folders.hpp"
#include "base/lists.hpp"
#include "stage/pictures.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/tables/table_window.hpp"

namespace fs = std::filesystem;

namespace {

struct Entry {
  fs::path path;
  std::string name;
  bool isFolder = false;
};

bool isPicture(const fs::path& file) {
  std::string ending = file.extension().string();
  for (char& letter : ending) letter = char(std::tolower(static_cast<unsigned char>(letter)));
  return isOneOf(ending, {".png", ".jpg", ".jpeg", ".webp"});
}

std::vector<Entry> entriesOf(const fs::path& folder) {
  std::vector<Entry> entries;
  // A bare root has no relative path, and so no way up.
  if (folder.has_relative_path()) entries.push_back({folder.parent_path(), "上一级", true});
  for (const fs::path& path : getFileListing(folder)) {
    // With an error code the test does not throw: an entry that cannot be examined counts as no
    // folder.
    std::error_code unknown;
    const bool isFolder = fs::is_directory(path, unknown);
    if (isFolder || isPicture(path)) entries.push_back({path, path.filename().string(), isFolder});
  }
  // True comes before false, so folders lead. Being stable, the sort keeps the way up first and
  // the listing's order within each kind.
  std::ranges::stable_sort(entries, std::greater(), &Entry::isFolder);
  return entries;
}

bool isLargerThan(const fs::path& file, int megabytes) {
  std::error_code unknown;
  // A limit of 64 means 67108864 bytes, and a file of just that size passes. On failure file_size
  // returns the largest number there is, hence the second test, which must come after the call;
  // such a file is left for the import to judge.
  return fs::file_size(file, unknown) > (std::uintmax_t(megabytes) << 20) && !unknown;
}

void browse(const fs::path& folder, stage::Size within, const std::function<void(stage::Surface)>& chosen,
            int mostMegabytes) {
  // The window is made after its callback, so the callback gets a slot that is filled below. It is
  // weak, lest the window keep itself alive.
  const auto window = std::make_shared<std::weak_ptr<stage::Node>>();
  const auto open = [=](const Entry& entry) {
    if (!entry.isFolder && isLargerThan(entry.path, mostMegabytes))
      return alert("图片大小过大，请选择少于" + std::to_string(mostMegabytes) + "MB的图片！");
    const stage::Surface picture = entry.isFolder ? nullptr : stage::own(stage::importPicture(entry.path, within));
    if (!entry.isFolder && !picture)
      return alert("图片加载出错！这不是可用的图片：须为 PNG、JPEG 或 WebP，每边不超过 8192 点。");
    // Holds copies of the entry and the callback, because removing the window may destroy the
    // closure that is running.
    const auto then = [=] { picture ? chosen(picture) : browse(entry.path, within, chosen, mostMegabytes); };
    if (const stage::Ref shown = window->lock()) shown->remove();
    then();
  };
  const auto name = [](const Entry& entry) {
    return TableCell{.text = entry.name, .sign = entry.isFolder ? "more" : "picture"};
  };
  *window = openTable({.title = "选择图片",
                       .tabs = {TableOf<Entry>{.rows = [folder] { return entriesOf(folder); },
                                               .columns = {nameColumn<Entry>("名称", 600, name)},
                                               .choosing = Choosing::atOnce,
                                               .open = open,
                                               .openLabel = "打开"}},
                       .note = folder.filename().string(),
                       .narrow = true});
}

}  // namespace

void choosePictureFile(stage::Size within, std::function<void(stage::Surface)> chosen, int mostMegabytes) {
  browse(storageRoot(), within, chosen, mostMegabytes);
}
