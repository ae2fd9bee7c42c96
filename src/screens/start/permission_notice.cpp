#include "screens/start/permission_notice.hpp"

#include "base/text.hpp"
#include "stage/window.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"

namespace {

constexpr const char* PERMISSION_CONTENT =
    "为保证相关功能正常使用，本应用可能申请下列设备权限。每项权限均由您自行授予，并可随时在手机【设置】→【隐私与安全性"
    "】中关闭。\r"
    "\r"
    "【麦克风权限】\r"
    "仅用于播放背景音乐与操作音效。本应用不拾取声音，无人监听，在后台闲置时也不会采集任何内容。\r"
    "\r"
    "【相册权限】\r"
    "读取权限供您上传图片，写入权限用于把截图与素材存入相册。本应用不会自行遍历相册，也不会批量上传照片。\r"
    "\r"
    "【用户须知】\r"
    "各项权限均为可选，拒绝授权只影响需要它的功能，不影响应用的开启。\r"
    "只有在您使用相应功能时，本应用才会申请权限。\r"
    "凭权限取得的信息均依《隐私政策》处理，个人信息不会被出售或非法共享。\r";

class ShowPermissionWin : public stage::Window {
 public:
  ShowPermissionWin()
      : Window({.layout = "start/showpermission", .veil = .8, .closesAtVeil = false, .closesAtBack = false}) {}

 private:
  void fill() override {
    show("close", false);
    piece<Text>("intro").set(ReplaceAll(PERMISSION_CONTENT, "\r", "\n"));
    button("copy_text", [this] {
      stage()->clipboard = PERMISSION_CONTENT;
      alert("说明内容已被复制。");
    });
    button("confirm", [this] {
      Member& member = global().myMember;
      if (std::exchange(member.PermissionConfirm, 1) == 0) member.saveShareObject();
      close();
    });
  }
};

}  // namespace

void showPermissionNotice() {
  if (isMobile() && global().myMember.PermissionConfirm == 0) stage::open<ShowPermissionWin>(global().winContainer);
}
