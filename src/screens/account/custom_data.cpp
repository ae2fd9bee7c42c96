#include "base/files.hpp"
#include "base/folders.hpp"
#include "screens/account/pages.hpp"
#include "store/custom_lists.hpp"
#include "toolkit/dialogs/list_picker.hpp"
#include "toolkit/global/messages.hpp"

namespace {

namespace fs = std::filesystem;

fs::path assetOf(CustomData kind) { return kind == CustomData::heroes ? "game/hero.sqlite" : "game/item.sqlite"; }

std::string faultOf(CustomData kind, const fs::path& file) {
  const fs::path asset = file.lexically_relative(dataAssetFolder());
  return kind == CustomData::heroes ? NewHeroInfo(asset).list().error : NewItemInfo(asset).list().error;
}

void upload(CustomData kind) {
  const std::optional<std::string> bytes = readFile(getFilePath2(assetOf(kind)));
  if (!bytes) return alert("数据有误，上传失败!");
  runOnline([=](Connection& service) -> Sequel {
    uploadCustomData(service, kind, *bytes);
    return [] { alert("已上传。"); };
  });
}

void download(CustomData kind) {
  runOnline([kind](Connection& service) -> Sequel {
    return [kind, bytes = downloadCustomData(service, kind)] {
      keepDownload(bytes, dataAssetFolder() / assetOf(kind), std::bind_front(faultOf, kind));
    };
  });
}

}  // namespace

void openCustomData(CustomData kind) {
  const std::string what = kind == CustomData::heroes ? "自建人物" : "自建宝物";
  pickOne(what,
          {{.name = "上传到云端", .order = 0, .value = 1, .note = "替换云端的一份"},
           {.name = "下载到本机", .order = 1, .note = "替换本机的一份"}},
          [=](const ListEntry& entry) {
            if (entry.value > 0) upload(kind);
            else confirm("本机的" + what + "将被云端的替换，是否下载？", [kind] { download(kind); });
          });
}
