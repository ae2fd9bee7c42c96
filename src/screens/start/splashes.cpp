#include "screens/start/splashes.hpp"

#include "screens/start/cover.hpp"
#include "stage/window.hpp"
#include "toolkit/global/global.hpp"

using namespace stage;

namespace {

struct Splash {
  const char* layout;
  double share;  // of the stage, on its limiting side
  double hold;   // ms
  bool skips;    // at a tap or a key
  void (*next)();
};

class SplashWin : public Window {
 public:
  explicit SplashWin(const Splash& splash)
      : Window({.layout = splash.layout,
                .veil = 1,
                .veilColour = paper,
                .closesAtVeil = false,
                .fit = splash.share,
                .builtIn = blank}),
        splash_(splash) {
    if (splash.skips) on(On::click, [this](Event&) { goOn(); });
  }

 private:
  static constexpr unsigned paper = 0xFFFFFF;
  static constexpr double fadeSeconds = 1;
  static constexpr const char* blank = R"(<layout w="1" h="1"/>)";

  void fill() override {}

  void opened() override {
    Clock& clock = stage()->clock;
    layout().alpha = 0;
    clock.tween(layout(), &Node::alpha, 1, fadeSeconds, Ease::circIn);
    clock.after(*this, fadeSeconds * 1000 + splash_.hold,
                [this, &clock] { clock.tween(*this, &Node::alpha, 0, fadeSeconds, Ease::circIn, [this] { goOn(); }); });
  }

  bool takes(const std::string&) override {
    if (splash_.skips) goOn();
    return true;
  }

  void goOn() {
    if (stage()) answer(splash_.next);
  }

  Splash splash_;
};

void openPublicTips() {
  open<SplashWin>(global().openningContainer, Splash{"start/tips", .4, 2000, true, openFrontCover});
}

}  // namespace

void openCompanyLogo() {
  open<SplashWin>(global().openningContainer, Splash{"start/logo", .3, 1000, false, openPublicTips});
}

void gotoBeginning() {
  resetGame();
  openCompanyLogo();
}
