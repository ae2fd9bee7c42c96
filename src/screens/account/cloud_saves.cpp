#include "base/files.hpp"
#include "base/folders.hpp"
#include "base/version.hpp"
#include "screens/account/pages.hpp"
#include "screens/games/begin.hpp"
#include "screens/games/shelves.hpp"
#include "toolkit/dialogs/list_picker.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/tables/table_window.hpp"

namespace {

using Slots = std::vector<Slot>;

std::string describe(const SavedGame& save) {
  return save.scenario + " · " + save.faction.text + " · " + dateText(save.round);
}

void upload(const SharedList& list, const Slot& slot, const SavedGame& save) {
  const auto bytes = std::make_shared<std::optional<std::string>>(readFile(save.path));
  if (!*bytes) return alert("存档有误，上传失败!");
  const auto send = [list, bytes, slot = slot.number, extra = describe(save)] {
    changeOnline(
        list, getGameSaveList,
        [=](Connection& service) { sendGameSave(service, slot, **bytes, extra, getGameVersion()); }, "存档已上传。");
  };
  slot.entry ? confirm("这个位置已有存档，是否覆盖？", send) : send();
}

void chooseSave(const SharedList& list, const Slot& slot) {
  const std::vector<SavedGame> saves =
      filtered(listSavedGames(), [](const SavedGame& save) { return save.error.empty(); });
  if (saves.empty()) return alert("本机还没有存档。");
  ListEntries entries;
  for (const SavedGame& save : saves) {
    const auto place = double(entries.size());
    entries.push_back({.name = describe(save), .order = place, .value = place, .note = spokenTime(save.time)});
  }
  pickOne("上传哪个存档", entries,
          [=](const ListEntry& entry) { upload(list, slot, saves[std::size_t(entry.value)]); });
}

// It becomes a new save: none that is here is replaced.
void download(const Slots& chosen) {
  runOnline([url = chosen.front().entry["url"].text()](Connection& service) -> Sequel {
    return [bytes = service.download(url)] {
      keepDownload(bytes, getSavePath(getNewSaveFileName()),
                   [](const std::filesystem::path& file) { return readGame(file).error; });
    };
  });
}

void show(const SharedList& list) {
  const auto isFilled = [](const Slot& slot) { return bool(slot.entry); };
  const auto isOld = [](const Slot& slot) {
    return slot.entry && compareVersion(slot.entry["version"].text(), getGameVersion()) > 0;
  };
  const auto upgrade = [list](const Slots& chosen) {
    changeOnline(
        list, getGameSaveList, [slot = chosen.front().number](Connection& service) { updateGameSave(service, slot); },
        "存档已升级。");
  };
  const TableOf<Slot> table{.rows = [list] { return slotsOf(list); },
                            .columns = {slotColumn(), replyColumn("内容", 700, "extra").of<Slot>(&Slot::entry),
                                        replyColumn("时间", 340, "time").of<Slot>(&Slot::entry),
                                        replyColumn("版本", 140, "version").of<Slot>(&Slot::entry)},
                            .counted = "个位置",
                            .open = [list](const Slot& slot) { chooseSave(list, slot); },
                            .openLabel = "上传",
                            .actions = {{.label = "升级", .run = upgrade, .allows = isOld},
                                        {.label = "下载", .run = download, .allows = isFilled}}};
  openTable({.title = "云存档", .tabs = {table}, .rowHeight = 96});
}

}  // namespace

void openCloudSaves() { fetchAndShow(getGameSaveList, show); }
