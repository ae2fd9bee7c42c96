#include "screens/map/main_game.hpp"

#include <utility>

#include "realm/affairs/news/queue.hpp"
#include "realm/game/turn/turn.hpp"
#include "realm/game/turn/unattended.hpp"
#include "realm/world/common/game_rules.hpp"
#include "screens/account/account.hpp"
#include "screens/battle/reports.hpp"
#include "screens/games/saving.hpp"
#include "screens/map/affairs.hpp"
#include "screens/map/lessons.hpp"
#include "screens/map/sheets/guide_sheet.hpp"
#include "screens/map/sheets/thumb_map.hpp"
#include "screens/map/sheets/top_bar.hpp"
#include "screens/map/tap_selection.hpp"
#include "screens/map/turn_runner.hpp"
#include "screens/news/information_chain.hpp"
#include "store/check.hpp"
#include "store/news.hpp"
#include "store/story.hpp"
#include "toolkit/global/announcement.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/global/music.hpp"

using stage::Event;
using stage::On;

namespace {

constexpr double playTimeStep = 5;  // minutes

// Of the game's own row only who is played and what he has marked: it also notes where he looks, and for how long.
std::string stateOf(const StoryInfo& story) {
  std::string state = story.config->InfluenceID.text() + encode(story.config->opening).text;
  for (const AnyTable* table : story.tables)
    if (table != &story.config) state += outline(*table);
  return state;
}

}  // namespace

MainGame* myMainGame() {
  for (const stage::Ref& child : global().objContainer.children())
    if (auto* game = dynamic_cast<MainGame*>(child.get()); game && game->isReady()) return game;
  return nullptr;
}

MainGame::MainGame(std::shared_ptr<StoryInfo> story, bool isNewGame, std::function<void()> ready)
    : story_(std::move(story)),
      game_(*story_),
      scene_(make<MapScene>(*story_)),
      pathMode_(make<PathMode>(scene_, *story_)),
      tools_(make<Node>()),
      starting_(start(isNewGame, std::move(ready))) {
  alpha = 0;
  on(On::frame, [this](Event&) { frame(); });
}

MainGame::~MainGame() = default;

Steps MainGame::start(bool isNewGame, std::function<void()> ready) {
  constexpr double longestWait = 1500, fadeIn = .25;
  co_yield "加载地图...10%";
  prepareGame(*story_, isNewGame);
  co_yield "加载地图...40%";
  MapView& view = scene_.view();
  view.setZoom(originalZoom(isMobile() ? 0 : global().myMember.WindowMode), true);
  view.look({1. * story_->config->MapX, 1. * story_->config->MapY});
  scene_.refresh().finish();
  co_yield "加载地图...80%";
  nDateTimeTool_ = stage::open<DateTimeTool>(tools_, game_);
  nThumbMapTool_ = stage::open<ThumbMapTool>(tools_, scene_, game_);
  if (isNewGame && global().myMember.GameHelp > 0) reachLesson(1);
  guide_ = stage::open<GuideSheet>(tools_, game_);
  const double giveUpAt = stage()->clock.now() + longestWait;
  do co_yield "加载地图...100%";
  while (!view.whole() && stage()->clock.now() < giveUpAt);

  listen();
  closeLoading();
  setGameMusic(Music::map);
  stage()->clock.tween(*this, &Node::alpha, 1, fadeIn, stage::Ease::linear);
  noteGameOpened(*story_, isNewGame);
  if (ready) stage()->clock.later(*this, ready);
}

void MainGame::listen() {
  isReady_ = true;
  MapView& view = scene_.view();
  view.moved = [this, &view] {
    story_->config->MapX = int(view.camera().centre().x);
    story_->config->MapY = int(view.camera().centre().y);
  };
  view.moved();
  scene_.gestures().reachUnder(tools_);
  view.on(On::click, [this, &view](Event& event) {
    if (event.tap() && !global().myActionStatus) tap(view.pointAt(event.x, event.y));
  });
  view.on(On::move, [this, &view](Event& event) { hover(view.pointAt(event.x, event.y)); });
  view.on(On::out, [this](Event&) { scene_.hover({}); });
  overhear(*stage(), On::key, [this](Event& event) {
    if (!event.taken) event.taken = scene_.gestures().key(event.key) || stage::Window::press(tools_, event.key);
  });
  stage()->clock.every(*this, playTimeStep * 60 * 1000, [this] { setGameTime(*story_, playTimeStep); });
  global().myMainGame = {.pickPath = [this](PathRequest request) { pathMode_.pick(std::move(request)); },
                         .clearArmyPath = [this] { pathMode_.leave(); },
                         .mayEndTurn = [this] { return mayEndTurn(); },
                         .doRunningAction = [this] { doRunningAction(); },
                         .player = [this] { return game_.player(); },
                         .date = [this] { return story_->date(); }};
}

void MainGame::frame() {
  if (starting_) {
    if (starting_->next()) setLoadingText(std::string(starting_->text()));
    else starting_.reset();
    return;
  }
  if (refreshing_ && !refreshing_->next()) refreshing_.reset();
  if (global().myActionStatus || isGameOver()) return;
  followWindows();
  showInformation();
}

void MainGame::refresh() {
  refreshing_ = scene_.refresh();
  nDateTimeTool_->refill();
  nThumbMapTool_->refill();
  guide_->refill();
}

// Opens the notice when it first finds the played faction gone.
bool MainGame::isGameOver() {
  if (const Influence player = story_->player()) played_ = {player->ID, player->InfluenceName};
  else if (played_.id && played_.id == story_->config->InfluenceID && !std::exchange(isGameOver_, true))
    openDownfall(*story_, played_.name);
  return isGameOver_;
}

// Windows change the story and tell nobody: when one has closed, the map looks again.
void MainGame::followWindows() {
  const bool closed = std::ranges::any_of(openWindows_, [](const std::weak_ptr<Node>& weak) {
    const stage::Ref window = weak.lock();
    return !window || !window->parent();
  });
  openWindows_.clear();
  for (const Node* layer : {&global().winContainer, &global().infoContainer})
    openWindows_.insert(openWindows_.end(), layer->children().begin(), layer->children().end());
  if (!closed) return;
  if (openWindows_.empty()) scene_.choose({});
  refresh();
}

// Whatever a closing window adds to the queue has its turn too.
void MainGame::showInformation() {
  if (!reading_.expired() || global().myArmyMoveStatus || ::showInformation(game_, beginReading())) return;
  if (!openWindows_.empty() || std::exchange(isPlanning_, true)) return;
  if (savedState_.empty()) noteSaved();  // a new game's opening has been read, and its terms are set
}

bool MainGame::isUnsaved() const { return !savedState_.empty() && savedState_ != stateOf(*story_); }

void MainGame::noteSaved() { savedState_ = stateOf(*story_); }

// A window that was lost without calling back has been read as well: the game must go on.
std::function<void()> MainGame::beginReading() {
  const auto held = std::make_shared<char>();
  reading_ = held;
  return [this, held, self = weak_from_this()] {
    if (!self.expired()) reading_.reset();
  };
}

void MainGame::tap(MapPoint point) {
  if (global().myArmyMoveStatus) return pathMode_.tap(point);
  global().winContainer.removeAll();  // only sheets let a tap through to the map
  scene_.choose({});
  selectItem(selectable(*story_, scene_.itemsAt(point)), [this](const MapItem& item) { open(item); });
}

void MainGame::hover(MapPoint point) {
  std::vector<MapItem> items;
  if (!global().myActionStatus && !scene_.gestures().isDragging()) items = selectable(*story_, scene_.itemsAt(point));
  scene_.hover(items.empty() ? std::nullopt : std::optional(items.back()));
}

void MainGame::open(const MapItem& item) {
  scene_.choose(item);
  switch (item.type) {
    case MapItem::city: return showCityAffair(story_->cities[item.id], game_);
    case MapItem::army: return showArmyAffair(story_->armies[item.id], game_);
    case MapItem::fleet: return showShipAffair(story_->actions[item.id], game_);
  }
}

bool MainGame::mayEndTurn() {
  return !global().myActionStatus && !global().myArmyMoveStatus && !isGameOver() && reading_.expired() &&
         !isInformationWaiting(*story_);
}

void MainGame::doRunningAction() {
  if (!mayEndTurn()) return;
  global().myActionStatus = true;
  isPlanning_ = false;
  global().winContainer.removeAll();
  answerUnattended(*story_);  // an envoy whose arrival was never shown must still come home
  clearBattleResult();
  if (refreshing_) std::exchange(refreshing_, {})->finish();
  scene_.choose({});
  autosave_ = global().myMember.AutoSave > 0 ? std::make_unique<Autosave>(*story_) : nullptr;
  tools_.make<TurnRunner>(scene_, *story_, autosave_.get(),
                          [this, shown = nThumbMapTool_->isShown()] { endTurn(shown); });
  nThumbMapTool_->setMode(false);
}

void MainGame::endTurn(bool barsWereShown) {
  global().myActionStatus = false;
  openWindows_.clear();
  stage()->clock.later(*this, [this] { refresh(); });
  setGameMusic(Music::map);
  if (isGameOver()) return;
  noteTurnEnded(*story_);
  guide_->turnEnded();
  announce("行动执行完毕，请出指令。", [this, barsWereShown, read = beginReading()] {
    read();
    nThumbMapTool_->setMode(barsWereShown);
  });
}
