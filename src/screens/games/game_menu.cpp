/*
 * Shows the menu of a running game, whose buttons mostly lead on to other windows. The buttons are
 * bound once in opened(), while fill() writes what can change, so an action that alters the
 * display calls refill() after it.
 */
#include "screens/games/game_menu.hpp"

#include "realm/world/officer/portrait.hpp"
#include "screens/editors/editors.hpp"
#include "screens/games/leaving.hpp"
#include "screens/games/saves.hpp"
#include "screens/settings/settings.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/dialogs/help_page.hpp"
#include "toolkit/dialogs/list_picker.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/global/window_modes.hpp"

namespace {

// Zero or less means full screen; a positive mode is the ratio of width to height.
bool isFullScreen() { return global().myMember.WindowMode <= 0; }

void switchFullScreen() {
  constexpr double usualRatio = 16. / 9;
  // Off mobile the switch is left to whatever answers F11; only the mobile branch sets the mode
  // and saves it here.
  if (!isMobile()) return global().myStage.key("F11");
  setWindowMode(isFullScreen() ? usualRatio : 0);
  global().myMember.saveShareObject();
}

void openHelpIndex() {
  ListEntries pages;
  for (const HelpEntry& page : listHelpPages())
    pages.push_back({.name = page.title, .order = page.number, .value = 1. * page.number});
  // The page number travels in the value of the entry, because the picker hands back nothing but
  // the entry chosen.
  pickOne("帮助", std::move(pages), [](const ListEntry& page) { openHelp(toInt(page.value)); });
}

class GameFunctionWin : public stage::Window {
 public:
  explicit GameFunctionWin(PlayedGame game)
      : Window({.layout = "games/menu", .place = small}), game_(game), story_(game.story()) {}

 private:
  void opened() override {
    button("save", [this] { openSaveGame(game_); });
    button("load", openLoadGame);
    button("setting", openGameSetting);
    button("window", [this] {
      switchFullScreen();
      refill();
    });
    // Out of reach for a mere watcher, who has no faction to exchange money for.
    button(
        "money", [this] { openMoneyExchange(story_.player(), whileOpen([this] { refill(); })); },
        bool(story_.player()));
    // Closes the menu afterwards, where the money exchange only fills it again.
    button("influence", [this] { openInfluenceExchange(story_, whileOpen([this] { close(); })); });
    button("help", openHelpIndex);
    button("leave", askToReturn);
    button("exit", [] { askToExit("是否退出游戏？"); });
    button("confirm", [this] { close(); });
  }

  void fill() override {
    const Influence player = story_.player();
    picture("icon", player ? getHeroIcon(player.Leader()) : "images/waiter", stage::Fit::cover);
    texts({{"story", story_.config->StoryName + " · " + dateText(story_.round())},
           {"name", player ? player.Leader().FullName() : "坐观天下"},
           {"window", isFullScreen() ? "窗口" : "全屏"}});
  }

  const PlayedGame game_;
  StoryInfo& story_;
};

}  // namespace

void openGameFunction(PlayedGame game) { stage::open<GameFunctionWin>(global().winContainer, game); }
