/*
 * Two fixed tables tie the name of each button's piece to the function that opens its window.
 * pressBarButton is the one way through them: it checks the block, clears the open sheets and then
 * calls the function with the game.
 */
#include "screens/map/sheets/bar_buttons.hpp"

#include "screens/achievements/achievement_list.hpp"
#include "screens/games/game_menu.hpp"
#include "screens/lists/accounts.hpp"
#include "screens/lists/armies.hpp"
#include "screens/lists/cities.hpp"
#include "screens/lists/errands.hpp"
#include "screens/lists/goods.hpp"
#include "screens/lists/mints.hpp"
#include "screens/lists/officers.hpp"
#include "screens/lists/offices.hpp"
#include "screens/lists/situation.hpp"
#include "screens/lists/statistics.hpp"
#include "screens/lists/treasures.hpp"
#include "screens/lists/works.hpp"
#include "screens/overview/overview.hpp"
#include "screens/steward/steward.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"

namespace {

// These wrappers give openers with other parameters the one signature that BarButton holds. The
// opener is a template argument, so each wrapper is a plain function without captures, and its
// address can stand in a constexpr table.
template <void (*open)(const StoryInfo&)> void shown(PlayedGame game) { open(game.story()); }
// To the player his own; to a watcher the realm.
template <void (*open)(Realm)> void listed(PlayedGame game) { open(Realm(game)); }

// The tables last as long as the program, so the spans handed out below stay valid.
constexpr BarButton topBar[] = {
    {"tool.money", openInfluenceMoney},
    {"tool.food", openInfluenceFood},
    {"tool.resource", listed<openInfluenceResource>},
    {"tool.item", listed<openInfluenceItem>},
    {"tool.coin", openInfluenceCoin},
    {"tool.battle", openBusinessTeamList},
    {"tool.event", openEngineeringRecord},
    {"tool.move", shown<openHeroMoveActions>},
    {"tool.task", openInfluenceActions},
    {"tool.position", listed<openInfluencePosition>},
    {"tool.achievement", [](PlayedGame game) { openAchievementList(game.story()); }},
    {"tool.counsellor_sugestion", openCounsellorSugestion},
    {"tool.attack.open", shown<openInfluenceSituation>},
};

constexpr BarButton sideBar[] = {
    {"showbar.hero", listed<openInfluenceHero>},
    {"showbar.influence", shown<openInfluenceMap>},
    {"showbar.army", listed<openArmyList>},
    {"showbar.city", listed<openInfluenceCity>},
    {"showbar.information", shown<openInformationStatistics>},
    {"showbar.setting", openGameFunction},
};

}  // namespace

std::span<const BarButton> topBarButtons() { return topBar; }
std::span<const BarButton> sideBarButtons() { return sideBar; }

// The second flag is set by PathMode::enter and cleared by its leave.
bool areBarsBlocked() { return global().myActionStatus || global().myArmyMoveStatus; }

void pressBarButton(const BarButton& button, PlayedGame game) {
  if (areBarsBlocked()) return;
  // Clearing comes before opening; the other way round, a window that the button puts into this
  // container would be removed at once.
  global().winContainer.removeAll();
  button.open(game);
}
