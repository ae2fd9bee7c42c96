#include "screens/map/sheets/bar_buttons.hpp"

#include "screens/games/game_menu.hpp"
#include "screens/global/global.hpp"
#include "screens/global/messages.hpp"
#include "screens/to_come.hpp"
#include "store/story.hpp"

namespace {

template <ToCome window> void later(StoryInfo&) { notYet(window); }

void openAchievements(StoryInfo& story) {
  if (story.config->rules.achievement2.empty()) return alert("此功能需新开局游戏才能正常使用。");
  notYet(ToCome::AchievementListWin);
}

void openAdvice(StoryInfo& story) {
  if (!story.player().Counsellor()) return alert("我方军师一职尚未安排。");
  notYet(ToCome::CounsellorSugestionWin);
}

constexpr BarButton topBar[] = {
    {"tool.money", later<ToCome::InfluenceMoneyWin>},
    {"tool.food", later<ToCome::InfluenceFoodWin>},
    {"tool.resource", later<ToCome::InfluenceResourceWin>},
    {"tool.item", later<ToCome::InfluenceItemWin>},
    {"tool.coin", later<ToCome::InfluenceCoinWin>},
    {"tool.battle", later<ToCome::BusinessTeamMapWin>},
    {"tool.event", later<ToCome::EngineeringRecordWin>},
    {"tool.move", later<ToCome::HeroMoveActionWin>},
    {"tool.task", later<ToCome::InfluenceActionWin>},
    {"tool.position", later<ToCome::InfluencePositionWin>},
    {"tool.achievement", openAchievements},
    {"tool.counsellor_sugestion", openAdvice},
    {"tool.attack.open", later<ToCome::InfluenceSituationWin>},
};

constexpr BarButton sideBar[] = {
    {"showbar.hero", later<ToCome::InfluenceHeroWin>},
    {"showbar.influence", later<ToCome::InfluenceMapWin>},
    {"showbar.army", later<ToCome::ArmyMapWin>},
    {"showbar.city", later<ToCome::InfluenceCityWin>},
    {"showbar.information", later<ToCome::InformationStatisticsWin>},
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
