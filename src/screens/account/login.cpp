#include "screens/account/account.hpp"
#include "screens/account/pages.hpp"
#include "stage/window.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"

namespace {

// Name and serial change together, and only once the service has said yes.
void keepAccount(const std::string& name, const std::string& device, const SignedIn& account) {
  Member& member = global().myMember;
  member.MemberID = name;
  member.MemberSn = account.serial;
  member.EquipmentSn = device;
  member.isCheckID = account.isCheckID;
  member.isAdult = account.isAdult;
  member.isBindSocial = account.isBindSocial;
  member.saveShareObject();
}

class GameLoginWin : public stage::Window {
 public:
  GameLoginWin() : Window({.layout = "account/login", .closesAtVeil = false, .place = small}) {}

 private:
  enum Way { byMail = 1, byPhone, registering };

  void fill() override {
    constexpr double left = 644, top = 140, twoRows = 208;
    tabs("tab", registering, way_, [this](int way) {
      way_ = Way(way);
      refill();
    });
    show("mail", way_ != byPhone);
    show("phone", way_ != byMail);
    move("phone", left, way_ == registering ? top + twoRows : top);
    text("confirm", way_ == registering ? "注册并登录" : "登录");
    button("phone.send", [this] { sendCode(); });
    button("confirm", [this] { submit(); });
  }

  void opened() override { focus("mail.account"); }

  std::string typed(const char* field) { return piece<Field>(field).text(); }

  void sendCode() {
    if (typed("phone.number").empty()) return alert("请输入手机号!");
    const auto send = way_ == byPhone ? getMemberValidCode2Login : getMemberValidCode2Register;
    runOnline([send, phone = typed("phone.number")](Connection& service) -> Sequel {
      send(service, phone);
      return [] { alert("验证码已发送。"); };
    });
  }

  const char* missing() {
    if (way_ != byPhone && typed("mail.account").empty()) return "请输入账户!";
    if (way_ != byPhone && typed("mail.password").empty()) return "请输入密码!";
    if (way_ != byMail && typed("phone.number").empty()) return "请输入手机号!";
    return way_ != byMail && typed("phone.code").empty() ? "请输入验证码!" : nullptr;
  }

  void submit() {
    if (const char* refusal = missing()) return alert(refusal);
    const std::string account = typed("mail.account"), password = typed("mail.password"), phone = typed("phone.number"),
                      code = typed("phone.code");
    const auto leave = whileOpen([this] { close(); });
    runOnline([=, way = way_](Connection& service) -> Sequel {
      if (service.caller.device.empty()) service.caller.device = getEquipmentSn(service);
      const SignedIn signedIn = way == byMail    ? getMemberLogin(service, account, password)
                                : way == byPhone ? getMemberLogin2Phone(service, phone, code)
                                                 : getMemberRegister(service, account, password, phone, code);
      return [signedIn, leave, name = way == byPhone ? phone : account, device = service.caller.device] {
        keepAccount(name, device, signedIn);
        leave();
        openAccount();
        if (!signedIn.greeting.empty()) alert(signedIn.greeting);
      };
    });
  }

  Way way_ = byMail;
};

}  // namespace

void openLogin() { stage::open<GameLoginWin>(global().winContainer); }
