#include "screens/start/data_folder.hpp"

#include "base/files.hpp"
#include "base/folders.hpp"
#include "base/log.hpp"
#include "base/version.hpp"
#include "screens/start/packages.hpp"
#include "toolkit/global/global.hpp"

namespace {

struct ShippedList {
  const char* file;
  bool isPlayers;  // he adds to it, so it is never replaced
};
constexpr ShippedList shippedLists[] = {
    {"game/story.sqlite", false}, {"game/icon.sqlite", false}, {"game/hero.sqlite", true}, {"game/item.sqlite", true}};

bool isNewerBuild() { return compareVersion(global().myMember.nVersion, getGameVersion()) > 0; }

void copyList(const ShippedList& list) {
  const auto copy = dataAssetFolder() / list.file;
  if (list.isPlayers && !getFilePath(dataAssetFolder(), list.file).empty()) return;
  const auto shipped = readFile(shippedAssetFolder() / list.file);
  if (!shipped || shipped == readFile(copy)) return;
  if (replaceFile(copy, *shipped)) Log(" " + copy.string() + ": cannot be written");
}

}  // namespace

void initFiles(std::function<void()> ready) {
  if (isNewerBuild()) {
    global().myMember.PermissionConfirm = 0;
    global().myMember.saveShareObject();
  }
  for (const ShippedList& list : shippedLists) copyList(list);
  checkDataFiles(readFile(shippedAssetFolder() / "version_files.txt").value_or(""), std::move(ready));
}

void updateGameComplete() {
  if (!isNewerBuild()) return;
  global().myMember.nVersion = getGameVersion();
  global().myMember.saveShareObject();
}
