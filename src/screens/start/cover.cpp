#include "screens/start/cover.hpp"

#include "base/version.hpp"
#include "screens/global/global.hpp"
#include "screens/global/music.hpp"
#include "screens/to_come.hpp"
#include "stage/window.hpp"

using namespace stage;

namespace {

class FrontCoverWin : public Window {
 public:
  FrontCoverWin() : Window({.layout = "start/cover", .closesAtVeil = false, .place = free}) {}

 private:
  void fill() override { text("version", "Ver. " + getGameVersion()); }

  void opened() override {
    button("newgame", [] { notYet(ToCome::NewStoryWin); });
    button("savegame", [] { notYet(ToCome::LoadGameWin); });
    button("account", [] { notYet(global().myMember.isLogin() ? ToCome::GameNoticeWin : ToCome::GameLoginWin); });
    focus("newgame");
  }
};

}  // namespace

void openFrontCover() {
  closeFrontCover();
  open<FrontCoverWin>(global().openningContainer);
  setGameMusic(Music::cover);
}

void closeFrontCover() { global().openningContainer.removeAll(); }
