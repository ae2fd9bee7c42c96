#include "screens/start/cover.hpp"

#include <fmt/format.h>

#include "base/files.hpp"
#include "base/folders.hpp"
#include "base/text.hpp"
#include "base/version.hpp"
#include "screens/account/account.hpp"
#include "screens/games/new_story.hpp"
#include "screens/games/saves.hpp"
#include "screens/settings/settings.hpp"
#include "screens/start/cover_painting.hpp"
#include "screens/start/permission_notice.hpp"
#include "service/reply.hpp"
#include "stage/window.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/music.hpp"
#include "toolkit/global/web.hpp"

using namespace stage;

namespace {

struct Release {
  std::string version, download;
};

Release newestRelease(const std::string& reply) {
  constexpr std::size_t longestVersion = 20;
  const Reply read = Reply::parse(reply);
  if (!read["result"].isTrue()) return {};
  const OS system = global().myOS;
  const Reply entry = read[system == OS::android ? "android" : system == OS::windows ? "windows" : "macos"];
  return {entry["version"].shown(longestVersion), entry["download"].text()};
}

std::vector<std::string> readTips() {
  auto tips = split(readFile(getFilePath2("texts/tips.txt")).value_or(""), '\n');
  std::erase(tips, "");
  return tips;
}

class FrontCoverWin : public Window {
 public:
  FrontCoverWin() : Window({.layout = "start/cover", .veil = 0, .closesAtVeil = false, .place = free}) {}

 private:
  static constexpr double tipMs = 9000, tipFadeSeconds = .6;
  static constexpr double driftMs = 60;  // a step is a pixel: more frames would show nothing more

  void fill() override {
    const double wide = stage()->unitsWide();
    const double high = stage()->unitsHigh();
    placePainting(wide, high);
    move("corner", wide, 0);
    move("foot", wide / 2, high);
    piece<Skin>("shade").w = wide;
    piece("shade").y = high - piece<Skin>("shade").h;
    setVersionInfo();
  }

  // It covers the stage. A very wide one loses water rather than the sky, where the title stands.
  void placePainting(double wide, double high) {
    constexpr double mostCutAbove = 300, titleTop = 226, titleMargin = 20;
    const double scale = std::max(wide / CoverPainting::paintedWidth, high / CoverPainting::paintedHeight);
    const double top = std::max(-mostCutAbove * scale, (high - CoverPainting::paintedHeight * scale) / 2);
    Node& background = piece("background");
    background.scaleX = background.scaleY = scale;
    move("background", (wide - CoverPainting::paintedWidth * scale) / 2, top);
    move("title", wide / 2, std::max(titleMargin, top + titleTop * scale));
  }

  void opened() override {
    button("foot.newgame", openNewStory);
    button("foot.savegame", openLoadGame);
    button("corner.setting", openGameSetting);
    button("corner.account", openAccount);
    showContactIcon();
    button("download",
           [this] { global().host.openBrowser(fmt::format("{}?{:.0f}", newest_.download, stage()->clock.now())); });
    if (!isCovered()) focus("foot.newgame");
    showPainting();
    showNextTip();
    stage()->clock.every(*this, tipMs, [this] { changeTip(); });
    askForVersion();
    showPermissionNotice();
  }

  static bool isCovered() { return !global().winContainer.children().empty() || global().isInformationShown; }

  // A curtain lifts once all layers are there: fading them one by one would show them through each other.
  void showPainting() {
    auto& painting = piece("background").make<CoverPainting>();
    auto& curtain = layout().make<Shape>(Shape::box, stage()->unitsWide(), stage()->unitsHigh(), 0);
    curtain.mouseEnabled = false;
    painting.whenLoaded(
        [this, &curtain] { stage()->clock.tween(curtain, &Node::alpha, 0, coverFadeSeconds, Ease::smooth); });
    on(On::frame, [this, &painting](Event&) {
      if (isCovered() || stage()->clock.now() < nextDrift_) return;
      nextDrift_ = stage()->clock.now() + driftMs;
      painting.drift(++driftSteps_ * driftMs / 1000);
      stage()->changed = true;
    });
  }

  void showNextTip() {
    if (!tips_.empty()) text("foot.tips", tips_[nextTip_++ % tips_.size()]);
  }

  void changeTip() {
    Node& tip = piece("foot.tips");
    stage()->clock.tween(tip, &Node::alpha, 0, tipFadeSeconds, Ease::smooth, [this, &tip] {
      showNextTip();
      stage()->clock.tween(tip, &Node::alpha, 1, tipFadeSeconds, Ease::smooth);
    });
  }

  void askForVersion() {
    constexpr long patienceSeconds = 30;
    constexpr std::size_t largestReply = 1 << 20;
    if (global().myOS == OS::ios || global().addresses.version.empty()) return;
    WebRequest request = requestTo(global().addresses.version);
    request.timeoutSeconds = patienceSeconds;
    request.mostBytes = largestReply;
    fetch(*this, request, [this](std::optional<std::string> reply) {
      if (reply) newest_ = newestRelease(*reply);
      setVersionInfo();
    });
  }

  void setVersionInfo() {
    const bool outdated = !newest_.version.empty() && compareVersion(getGameVersion(), newest_.version) > 0;
    auto& line = piece<Text>("version");
    line.set("Ver. " + getGameVersion() + (outdated ? "·最新版本：" + newest_.version + "·点击可下载" : ""), false);
    line.w = line.textWidth() + line.look.size;  // with room for the rounding of type sizes
    const double plateWidth = line.w + 2 * (line.x - piece("plate").x);
    piece<Skin>("plate").w = piece<Button>("download").w = plateWidth;
    show("download", outdated && !newest_.download.empty());
  }

  std::vector<std::string> tips_ = global().random.randomSort(readTips());
  size_t nextTip_ = 0;
  Release newest_;
  double nextDrift_ = 0;
  int driftSteps_ = 0;
};

}  // namespace

void openFrontCover() {
  closeFrontCover();
  open<FrontCoverWin>(global().openningContainer);
  setGameMusic(Music::cover);
}

void closeFrontCover() { global().openningContainer.removeAll(); }
