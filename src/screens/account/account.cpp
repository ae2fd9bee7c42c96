#include "screens/account/account.hpp"

#include "base/cipher.hpp"
#include "base/files.hpp"
#include "base/folders.hpp"
#include "base/text.hpp"
#include "screens/account/pages.hpp"
#include "stage/window.hpp"
#include "toolkit/global/changes.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"

namespace {

void logoutAccount() {
  Member& member = global().myMember;
  static_cast<Account&>(member) = {.NoticeTime = member.NoticeTime};
  member.saveShareObject();
}

// What the account has sealed on this computer would be lost with it.
void unsealGames(const std::string& key) {
  for (const auto& folder : {dataFolder(), saveFolder(), customFolder()})
    for (const auto& file : getFileListing(folder)) {
      if (file.extension() != ".sqlite") continue;
      const std::string bytes = readFile(file).value_or("");
      const std::optional<std::string> plain = unseal(bytes, key);
      if (plain && replaceFile(file, *plain))
        throw ServiceFailure("存档“" + file.stem().string() + "”不能改写，账号未注销。请检查磁盘空间和写入权限。");
    }
}

// Its end, and without the name of the player's folders.
void uploadLog() {
  constexpr std::size_t longest = 1 << 20;
  const std::optional<std::string> whole = readFile(logFile());
  if (!whole) return alert("日志文件不存在，上传失败!");
  const std::string log =
      ReplaceAll(whole->substr(whole->size() - std::min(longest, whole->size())), storageRoot().string(), "~");
  confirm("是否把错误日志发给客服？其中只有游戏遇到的错误。", [log] {
    runOnline([log](Connection& service) -> Sequel {
      sendLog(service, log);
      return [] { alert("日志已上传。"); };
    });
  });
}

class OnlineWin : public stage::Window {
 public:
  OnlineWin() : Window({.layout = "account/account", .place = small}) {}

 private:
  void opened() override {
    button("saves", openCloudSaves);
    button("published", openPublishedScenarios);
    button("scenarios", openOwnScenarios);
    button("heroes", [] { openCustomData(CustomData::heroes); });
    button("items", [] { openCustomData(CustomData::items); });
    button("achievements", openOnlineAchievements);
    button("enquiries", openEnquiries);
    button("notices", openNotices);
    button("log", uploadLog);
    button("logout", [this] { confirm("退出之后，登录期间的存档须再次登录才能读取。是否退出？", leaving()); });
    button("abandon", [this] { abandon(); });
    button("confirm", [this] { close(); });
    whenChanged(*this, [this] { refill(); });
    lookAround();
  }

  void fill() override {
    piece<Text>("name").set(global().myMember.MemberID, false);
    texts({{"state", state_}, {"notices", checkNewNotice() ? "新公告" : "公告"}});
  }

  void lookAround() {
    const auto learn = whileOpen([this](const char* state, const std::string& newestNotice) {
      state_ = state;
      global().myMember.NewNoticeTime = newestNotice;
      refill();
    });
    runQuietly([learn](Connection& service) -> Sequel {
      const char* state = "服务器暂时无法连接";
      std::string newest;
      try {
        checkNetNormal(service);
        state = "已连接";
        for (const Reply& notice : getNotices(service)["list"].list())
          newest = std::max(newest, notice["time"].shown());
      } catch (const ServiceFailure&) {  // the state says so
      }
      return [=] { learn(state, newest); };
    });
  }

  Sequel leaving() {
    return [leave = whileOpen([this] { close(); })] {
      logoutAccount();
      leave();
    };
  }

  void abandon() {
    confirm("注销之后，账号和云端的一切都将删除；本机的存档会保留，不登录也能读取。是否注销？", [leave = leaving()] {
      runOnline([leave, key = global().myMember.MemberSecretCode()](Connection& service) -> Sequel {
        unsealGames(key);
        getMemberAccountAbandon(service);
        return [leave] {
          leave();
          alert("账号已注销。");
        };
      });
    });
  }

  std::string state_ = "正在连接……";
};

}  // namespace

void openAccount() {
  if (!hasService()) return alert("未连接服务器。游戏无须联网，也不会发送任何数据。");
  if (!global().myMember.isLogin()) return openLogin();
  stage::open<OnlineWin>(global().winContainer);
}
