#include "screens/start/packages.hpp"

#include <fmt/format.h>
#include <rapidjson/document.h>

#include "base/folders.hpp"
#include "base/log.hpp"
#include "service/archive.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/global/web.hpp"

namespace fs = std::filesystem;

namespace {

struct Package {
  std::string key, url, name, ver;
};

std::string textOf(const rapidjson::Value& entry, const char* key) {
  return entry.IsObject() && entry.HasMember(key) && entry[key].IsString() ? entry[key].GetString() : "";
}

// One without an address came with the build.
bool isDue(const Package& package) {
  if (package.url.empty()) return false;
  const auto& versions = global().myMember.files;
  const auto unpacked = versions.find(package.key);
  return getFilePath2(package.key).empty() || (unpacked == versions.end() ? "" : unpacked->second) != package.ver;
}

std::vector<Package> duePackages(const std::string& manifest) {
  rapidjson::Document read;
  if (read.Parse(manifest.c_str()).HasParseError() || !read.IsObject()) return {};
  if (!read.HasMember("zip") || !read["zip"].IsObject()) return {};
  std::vector<Package> due;
  for (unsigned i = 0; i < read["zip"].MemberCount(); ++i) {
    const auto& [key, entry] = read["zip"].MemberBegin()[i];
    Package package{key.GetString(), textOf(entry, "url"), textOf(entry, "name"), textOf(entry, "ver")};
    if (isDue(package)) due.push_back(std::move(package));
  }
  return due;
}

// A package is unpacked beside the data, so that one which breaks off leaves the old files as they were.
fs::path stagingFolder() { return dataAssetFolder().parent_path() / "incoming"; }

void clearStaging() {
  std::error_code ignored;
  fs::remove_all(stagingFolder(), ignored);
}

bool moveInto(const fs::path& folder, const fs::path& from) {
  std::error_code error;
  if (!fs::exists(from, error)) return !error;
  fs::create_directories(folder, error);
  for (fs::directory_iterator entry(from, error); !error && entry != fs::directory_iterator(); entry.increment(error)) {
    const fs::path target = pathInside(folder, entry->path().filename());
    if (target.empty()) return false;
    if (!entry->is_directory(error)) fs::rename(entry->path(), target, error);
    else if (!moveInto(target, entry->path())) return false;
    if (error) break;
  }
  return !error;
}

void giveUp() { alert("游戏异常，即将退出。", exitApplication); }

// One package after another. The step that is waited for keeps it alive.
class DownloadFile2 : public std::enable_shared_from_this<DownloadFile2> {
 public:
  DownloadFile2(std::vector<Package> packages, std::function<void()> ready)
      : packages_(std::move(packages)), ready_(std::move(ready)) {}

  void request() {
    if (index_ == packages_.size()) {
      alert(allWhole_ ? "处理完成！" : "有数据文件未能解压，下次启动时将再次下载。", ready_);
      return closeLoading();
    }
    const std::string doing = fmt::format("下载{}中...{}/{}", package().name, index_ + 1, packages_.size());
    auto progress = [doing](int percent) { setLoadingText(fmt::format("{}，已完成{}%", doing, percent)); };
    progress(0);
    fetch(
        global().mainContainer, requestTo(package().url),
        [self = shared_from_this()](auto bytes) { self->arrived(std::move(bytes)); }, progress);
  }

 private:
  const Package& package() const { return packages_[index_]; }

  void arrived(std::optional<std::string> bytes) {
    if (!bytes) {
      closeLoading();
      return alert("初始化失败！", giveUp);
    }
    setLoadingText("下载完成，等候解压...");
    archive_.emplace(std::move(*bytes));
    clearStaging();
    entry_ = 0;
    whole_ = archive_->isReadable();
    unpackSoon();
  }

  void unpackSoon() {
    global().myStage.clock.later([self = shared_from_this()] { self->unpackSome(); });
  }

  void unpackSome() {
    constexpr size_t entriesAFrame = 16;
    if (!whole_ || entry_ == archive_->size()) return finishPackage();
    for (const size_t end = std::min(archive_->size(), entry_ + entriesAFrame); entry_ < end; ++entry_)
      whole_ &= archive_->unpack(entry_, stagingFolder());
    const bool folder = archive_->isFolder(entry_ - 1);
    setLoadingText(folder ? "正在构建文件集合..." : fmt::format("保存中，已完成{}%", entry_ * 100 / archive_->size()));
    unpackSoon();
  }

  // A package that is not whole stays due.
  void finishPackage() {
    if (whole_ && moveInto(dataAssetFolder(), stagingFolder())) {
      global().myMember.files[package().key] = package().ver;
      global().myMember.saveShareObject();
    } else {
      allWhole_ = false;
      Log(" " + package().url + ": could not be unpacked");
    }
    clearStaging();
    archive_.reset();
    ++index_;
    request();
  }

  std::vector<Package> packages_;
  std::function<void()> ready_;
  size_t index_ = 0, entry_ = 0;
  std::optional<Archive> archive_;
  bool whole_ = false, allWhole_ = true;
};

}  // namespace

void checkDataFiles(const std::string& manifest, std::function<void()> ready) {
  const auto due = global().myOS == OS::ios ? std::vector<Package>() : duePackages(manifest);
  if (due.empty()) return ready();
  confirm(
      "数据文件需要更新，否则会影响游戏正常运行，是否执行？",
      [=] { std::make_shared<DownloadFile2>(due, ready)->request(); }, giveUp);
}
