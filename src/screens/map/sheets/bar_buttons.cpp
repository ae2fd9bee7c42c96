#include "screens/map/sheets/bar_buttons.hpp"

#include "screens/achievements/achievement_list.hpp"
#include "screens/games/game_menu.hpp"
#include "screens/global/global.hpp"
#include "screens/global/messages.hpp"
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

namespace {

template <void (*open)()> void plain(StoryInfo&) { open(); }
template <void (*open)(Influence)> void ofPlayer(StoryInfo& story) { open(story.player()); }

constexpr BarButton topBar[] = {
    {"tool.money", plain<openInfluenceMoney>},
    {"tool.food", plain<openInfluenceFood>},
    {"tool.resource", ofPlayer<openInfluenceResource>},
    {"tool.item", ofPlayer<openInfluenceItem>},
    {"tool.coin", ofPlayer<openInfluenceCoin>},
    {"tool.battle", ofPlayer<openBusinessTeamList>},
    {"tool.event", ofPlayer<openEngineeringRecord>},
    {"tool.move", plain<openHeroMoveActions>},
    {"tool.task", plain<openInfluenceActions>},
    {"tool.position", ofPlayer<openInfluencePosition>},
    {"tool.achievement", openAchievementList},
    {"tool.counsellor_sugestion", ofPlayer<openCounsellorSugestion>},
    {"tool.attack.open", plain<openInfluenceSituation>},
};

constexpr BarButton sideBar[] = {
    {"showbar.hero", ofPlayer<openInfluenceHero>},
    {"showbar.influence", [](StoryInfo& story) { openInfluenceMap(story); }},
    {"showbar.army", ofPlayer<openArmyList>},
    {"showbar.city", ofPlayer<openInfluenceCity>},
    {"showbar.information", plain<openInformationStatistics>},
    {"showbar.setting", openGameFunction},
};

}  // namespace

std::span<const BarButton> topBarButtons() { return topBar; }
std::span<const BarButton> sideBarButtons() { return sideBar; }

bool areBarsBlocked() { return global().myActionStatus || global().myArmyMoveStatus; }

void pressBarButton(const BarButton& button, StoryInfo& story) {
  if (areBarsBlocked()) return;
  global().winContainer.removeAll();
  button.open(story);
}
