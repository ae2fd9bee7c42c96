/*
 * Turns taps on the dimmed map into one answer for whoever asked. pick stores the request and
 * enters the mode; a tap then leads to a target, a bare point or a drawn route, whose flag must be
 * tapped to confirm it. These ways end in finish, which calls the request's callback and leaves
 * the mode unless a new pick was made meanwhile. display uses the same dimmed map only to look at
 * a route, and there any tap leaves.
 */
#include "screens/map/path_mode.hpp"

#include <utility>

#include "base/lists.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/ways/routes.hpp"
#include "screens/map/tap_selection.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"

namespace {

// Says what the next tap will do.
class PathHint : public stage::Window {
 public:
  explicit PathHint(std::string words) : Window({.layout = "map/pathhint", .place = sheet}), words_(std::move(words)) {
    // The hint takes no mouse input, so that it does not catch taps meant for the map.
    mouseEnabled = mouseChildren = false;
  }

 private:
  void fill() override {
    constexpr double belowTopBar = 112;
    text("hint", words_);
    layout().x = (stage()->unitsWide() - layout().designWidth) / 2;
    layout().y = belowTopBar;
  }
  std::string words_;
};

}  // namespace

void PathMode::pick(PathRequest request) {
  request_ = std::move(request);
  isShowPath_ = false;
  scene_.route().clear();
  std::vector<MapItem> targets;
  for (const PathChoice& target : request_.lit)
    targets.push_back(target.city ? MapItem{MapItem::city, target.city} : MapItem{MapItem::army, target.army});
  scene_.light(std::move(targets));
  if (!scene_.view().shows(request_.start)) scene_.view().look(request_.start);
  enter(allows(PathTarget::route) ? "请点选目标，或点选地点规划路线" : "请点选目标");
}

void PathMode::display(const Route& route, const Route& passed) {
  if (std::exchange(isShowPath_, true)) return;
  scene_.route().show(route, passed);
  enter(route.empty() ? "此部暂无行进路线，点击地图返回" : "点击地图返回");
}

// May be called again while the mode is on: removeAll takes away the old hint first. The move
// status set here also blocks the bar buttons until leave.
void PathMode::enter(const std::string& hint) {
  global().myArmyMoveStatus = true;
  global().winContainer.visible = false;
  scene_.dim(true);
  scene_.choose({});
  removeAll();
  stage::open<PathHint>(*this, hint);
}

void PathMode::leave() {
  isShowPath_ = global().myArmyMoveStatus = false;
  global().winContainer.visible = true;
  scene_.route().clear();
  scene_.light({});
  scene_.dim(false);
  removeAll();
}

bool PathMode::allows(PathTarget kind) const {
  // A request without kinds allows all but a bare point, which must be asked for by name.
  return request_.kinds.empty() ? kind != PathTarget::point : ::contains(request_.kinds, kind);
}

std::vector<MapItem> PathMode::targetsAt(MapPoint point) const {
  return filtered(scene_.itemsAt(point), [this](const MapItem& item) {
    if (item.type == MapItem::city) return allows(PathTarget::city) && !isAttachedCity(story_.cities[item.id]);
    return item.type == MapItem::army && allows(PathTarget::army);
  });
}

// The order matters: the flag goes first, since a city or army may lie under it and would
// otherwise be taken as a plain target. Where neither a point nor a route is allowed, a tap on
// empty ground finishes with no choice.
void PathMode::tap(MapPoint point) {
  if (isShowPath_) return leave();
  if (scene_.route().isFlagAt(point)) return tapFlag(point);
  if (const std::vector<MapItem> targets = targetsAt(point); !targets.empty())
    return select(targets, [this](const MapItem& item) {
      finish(item.type == MapItem::city ? PathChoice{.city = item.id} : PathChoice{.army = item.id});
    });
  if (allows(PathTarget::point)) return finish(PathChoice{.point = point});
  allows(PathTarget::route) ? drawRoute(point) : finish({});
}

void PathMode::drawRoute(MapPoint to) {
  Route route = findPath2(story_, request_.start, to);
  if (route.empty()) {
    leave();
    return alert(noRouteText);
  }
  scene_.route().show(std::move(route), {}, request_.range);
  // Only after show, which makes the end node that the check is given.
  if (request_.check) request_.check(*scene_.route().end());
  enter("点选路旗确定路线，或另选地点");
}

// What no army can enter or attack, a village or an own army, only stands near the end of the way.
bool PathMode::isGoal(const MapItem& item) const {
  if (item.type == MapItem::city) return isEnterableCity(story_.cities[item.id]);
  return item.type == MapItem::army && !isArmy2Player(story_.armies[item.id]);
}

void PathMode::tapFlag(MapPoint point) {
  // A copy, because leave clears the drawn route while the question to the player may still be
  // open.
  const Route path = scene_.route().route();
  const auto items = filtered(scene_.itemsAt(point), [this](const MapItem& item) { return isGoal(item); });
  if (items.empty()) return finish(PathChoice{.path = path});
  select(items, [this, path](const MapItem& item) { askAbout(item, path); });
}

void PathMode::askAbout(const MapItem& item, const Route& path) {
  if (!story_.player()) return leave();
  PathChoice choice{.path = path};
  if (item.type == MapItem::city) {
    choice.city = item.id;
    choice.attack = !isCity2Player(story_.cities[item.id]);
  } else {
    choice.army = item.id;
    // Own armies were sifted out by isGoal, so an army here is one to attack.
    choice.attack = true;
  }
  confirm(fmt::format("是否{}【{}】", choice.attack ? "攻击" : "进入", item.name), [this, choice] { finish(choice); });
}

// The picker is a window, and windows are hidden in this mode.
void PathMode::select(const std::vector<MapItem>& items, std::function<void(const MapItem&)> selected) {
  // With a single item the mode stays on. Leaving keeps request_, so the callback can still be
  // reached through finish once an item is picked.
  if (items.size() > 1) leave();
  selectItem(items, std::move(selected));
}

void PathMode::finish(const std::optional<PathChoice>& choice) {
  // Taken out before the call, so that it runs once at most and the callback may call pick again.
  // A new callback in request_ then shows that the mode must stay; without a stage there is
  // nothing left to leave.
  const auto chosen = std::exchange(request_.chosen, {});
  if (chosen) chosen(choice);
  if (!request_.chosen && stage()) leave();  // unless the callback has asked for the next choice
}
