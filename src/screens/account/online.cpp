#include "screens/account/online.hpp"

#include <future>
#include <thread>

#include "base/version.hpp"
#include "stage/window.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/global/web.hpp"

namespace {

Caller whoAsks() {
  constexpr const char* platforms[] = {"MacOS", "Windows", "Android", "IOS"};
  const Member& member = global().myMember;
  std::string system = systemDescription();
  for (char& letter : system) letter = char(std::toupper(static_cast<unsigned char>(letter)));
  return {member.MemberSn, member.EquipmentSn,           getGameVersion(), requestTo("").userAgent,
          system,          platforms[int(global().myOS)]};
}

// Going away cancels it.
class Operation {
 public:
  explicit Operation(OnlineJob job) {
    std::packaged_task<Sequel(std::stop_token)> task(
        [this, job = std::move(job), state = onlineState(), caller = whoAsks()](std::stop_token stop) {
          Connection service(state.settings, caller, *state.token, progress, std::move(stop));
          return job(service);
        });
    result_ = task.get_future();
    thread_ = std::jthread(std::move(task));
  }

  // Virtual time must not outrun the network.
  bool isOver() const {
    return result_.wait_for(std::chrono::milliseconds(global().myStage.waits ? 20 : 0)) == std::future_status::ready;
  }

  // Its sequel, or one that is given why it failed.
  Sequel outcome(const std::function<void(std::string)>& failed) try {
    const Sequel sequel = result_.get();
    return sequel ? sequel : [] {};
  } catch (const ServiceFailure& failure) {
    return std::bind(failed, std::string(failure.what()));
  }

  TransferProgress progress;

 private:
  std::future<Sequel> result_;
  std::jthread thread_;
};

void sayWhy(std::string words) { addInformationWin({.content = std::move(words)}); }

class TransferWin : public stage::Window {
 public:
  explicit TransferWin(OnlineJob job)
      : Window(
            {.layout = "account/transfer", .veil = .45, .closesAtVeil = false, .closesAtBack = false, .place = small}),
        operation_(std::move(job)) {}

 private:
  void opened() override {
    button("cancel", [this] { answer(sayWhy, std::string("已取消。")); });
    stage()->clock.every(*this, 0, [this] { operation_.isOver() ? answer(operation_.outcome(sayWhy)) : refill(); });
  }

  void fill() override {
    const int percent = operation_.progress.percent;
    const WebRequest::Method method = operation_.progress.method;
    text("doing", method == WebRequest::get ? fmt::format("下载中...已完成{}%", percent) : "传输中，请勿关闭");
    share("progress", method == WebRequest::post ? 0 : percent / 100.);
  }

  Operation operation_;
};

class QuietOperation : public stage::Node {
 public:
  explicit QuietOperation(OnlineJob job) : operation_(std::move(job)) {
    on(stage::On::frame, [this](stage::Event&) {
      if (!operation_.isOver()) return;
      const Sequel sequel = operation_.outcome([](const std::string&) {});
      remove();
      sequel();
    });
  }

 private:
  Operation operation_;
};

}  // namespace

OnlineState& onlineState() {
  if (!global().online) global().online = std::make_shared<OnlineState>();
  return *global().online;
}

bool hasService() { return !onlineState().settings.service.empty(); }

void runOnline(OnlineJob job) {
  if (!hasService()) return alert("未连接服务器。");
  stage::open<TransferWin>(global().winContainer, std::move(job));
}

void runQuietly(OnlineJob job) {
  if (hasService()) global().mainContainer.make<QuietOperation>(std::move(job));
}
