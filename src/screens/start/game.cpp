#include "screens/start/game.hpp"

#include "base/log.hpp"
#include "base/platform.hpp"
#include "screens/games/leaving.hpp"
#include "screens/games/saving.hpp"
#include "screens/officers/hero_details.hpp"
#include "screens/start/data_folder.hpp"
#include "screens/start/splashes.hpp"
#include "stage/fonts.hpp"
#include "stage/screen.hpp"
#include "stage/window.hpp"
#include "toolkit/global/back.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/global/music.hpp"
#include "toolkit/global/window_modes.hpp"

using stage::Event;
using stage::On;

namespace {

void initGame() {
  updateGameComplete();
  openCompanyLogo();
}

void getFont() {
  const auto broken = stage::type::brokenFonts();
  if (broken.empty()) return initFiles(initGame);
  for (const std::string& name : broken) Log(" fonts/" + name + ": missing or broken");
  stage::type::use(stage::type::Typeface::system);
  alert("缺失字体文件，请重新安装游戏。", exitApplication);
}

void initFilePermission() {
  if (global().host.mayStore()) return getFont();
  setLoadingText("获取读取权限");
  global().host.askToStore([](bool granted) {
    closeLoading();
    if (granted) return getFont();
    alert("读写权限获取失败，游戏被逼关闭。如有问题，请联系管理员。", exitApplication);
  });
}

void pressKey(Event& key) {
  GlobalConstant& all = global();
  for (auto* layer :
       {&all.infoContainer, &all.ctrlContainer, &all.winContainer, &all.openningContainer, &all.objContainer})
    key.taken = key.taken || stage::Window::press(*layer, key.key);
}

}  // namespace

Game::Game(stage::Host& host, const Launch& launch) : global_(host, launch) {
  global_.browseOfficers = openHeroDetails;
  setWindowMode(global_.myMember.WindowMode);
  listen();
  global_.myStage.clock.later(initFilePermission);
}

Game::~Game() {
  global_.host.closeAsked = {};
  global_.host.activated = {};
}

void Game::listen() {
  global_.mainContainer.overhear(global_.myStage, On::key, [this](Event& key) {
    key.key == "F11" && !isMobile() ? switchFullScreen() : pressKey(key);
  });
  if (global_.myOS != OS::ios)
    global_.mainContainer.overhear(global_.myStage, On::back, [](Event& event) {
      if (!doBackAction(event.key.empty())) askToExit("亲~，你就这样离开我很心疼的哦~");
    });
  global_.host.closeAsked = [] { askToExit("是否退出游戏？"); };
  if (!isMobile()) return;
  global_.host.activated = [](bool inFront) {
    global().host.keepAwake(inFront);
    inFront ? setMusicResume() : setMusicPause();
  };
}

void Game::switchFullScreen() {
  const Member& member = global_.myMember;
  setWindowMode(member.WindowMode > 0 ? 0 : member.WindowRate);
  member.saveShareObject();
}

void runToItsEnd(stage::Screen& screen) {
  whenDisplayIsLost(keepUnasked);
  try {
    screen.run();
    keepUnasked();
  } catch (...) {
    rescueGame();
    throw;
  }
}
