#include "screens/map/map.hpp"

#include "realm/world/city/attached.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "screens/armies/army_details.hpp"
#include "screens/city/city_tables.hpp"
#include "screens/map/main_game.hpp"
#include "stage/window.hpp"
#include "store/map_event.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/officers/presence.hpp"

namespace {

// By a window that closes only by its own buttons.
bool isAnswerAwaited() {
  return std::ranges::any_of(global().winContainer.children(), [](const stage::Ref& child) {
    const auto* window = dynamic_cast<const stage::Window*>(child.get());
    return window && !window->closesAtBack();
  });
}

template <class Marked> void lookAt(MapPoint point, Marked marked) {
  MainGame* game = myMainGame();
  if (!game) return;
  if (isAnswerAwaited()) return alert("主公，眼前之事尚待定夺，地图请稍后再看。");
  global().winContainer.removeAll();
  setMapPosition3(point);
  game->scene().flash(marked);
}

}  // namespace

void openMap(std::shared_ptr<StoryInfo> story, bool isNewGame, std::function<void()> ready) {
  resetGame();
  global().runningGame = story;
  global().isNewGame = isNewGame;
  global().objContainer.make<MainGame>(std::move(story), isNewGame, std::move(ready));
  setLoadingText("加载地图...");
}

std::optional<PlayedGame> playedGame(const StoryInfo& shown) {
  const MainGame* game = myMainGame();
  return game && &game->played().story() == &shown ? std::optional(game->played()) : std::nullopt;
}

std::optional<PlayedGame> playedGame(Influence own) {
  const auto game = own ? playedGame(own.story()) : std::nullopt;
  return game && game->player() == own ? game : std::nullopt;
}

MapPoint getMapPosition() { return myMainGame() ? myMainGame()->scene().view().camera().centre() : MapPoint(); }

double getColumnOnScreen(MapPoint point) {
  if (!myMainGame()) return 0;
  const Camera& camera = myMainGame()->scene().view().camera();
  return (point.x - camera.seen().x) * camera.shownScale() / camera.dotsAUnit();
}

void setMapPosition3(MapPoint point) {
  MainGame* game = myMainGame();
  if (!game) return;
  game->scene().gestures().stop();
  game->scene().view().look(point);
}

void showOnMap(MapPoint point) { lookAt(point, point); }

void showOnMap(City city) {
  if (!playedGame(city.story())) return openCityDetails(city);
  const City shown = city->PositionX < 0 || city->PositionY < 0 ? isAttachedCity(city) : city;
  if (shown) showOnMap(shown.point());
}

void showOnMap(Army army) {
  if (!playedGame(army.story())) return openArmyDetails(army);
  if (army.CityPosition()) showOnMap(army.CityPosition());
  else if (army) lookAt(army.point(), army);
}

void showOnMap(Hero hero) {
  if (!isToBeFound(hero)) return;
  if (const Army army = getArmyAround(hero)) showOnMap(army);
  else showOnMap(getCityOrGoal(hero));
}

void refreshMap() {
  if (MainGame* game = myMainGame()) game->refresh();
}

void showBlow(const MapEvent& blow, std::function<void()> seen) {
  constexpr double aftermath = 900;  // ms, in which the losses rise
  MainGame* game = myMainGame();
  if (!game) return seen();
  setMapPosition3(blow.from);
  global().winContainer.visible = false;
  global().myActionStatus = true;  // nothing takes an order meanwhile
  const double length = game->scene().playBlow(blow);
  global().myStage.clock.after(game->scene(), length + aftermath, [seen = std::move(seen)] {
    global().winContainer.visible = true;
    global().myActionStatus = false;
    seen();
  });
}

bool moveMapByKey(const std::string& key) {
  MainGame* game = myMainGame();
  return game && game->scene().gestures().key(key);
}

void showArmyPath2(const Route& route, const Route& passed) {
  if (MainGame* game = myMainGame()) game->pathMode().display(route, passed);
}
