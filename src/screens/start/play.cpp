#include "screens/start/play.hpp"

#include "base/number_text.hpp"
#include "realm/affairs/dynasty/promotion.hpp"
#include "realm/game/difficulty/difficulty.hpp"
#include "realm/world/army/army.hpp"
#include "screens/games/begin.hpp"
#include "screens/map/main_game.hpp"
#include "screens/map/map.hpp"
#include "screens/start/cover.hpp"
#include "screens/start/muster.hpp"
#include "screens/style/style_sheet.hpp"
#include "stage/focus.hpp"
#include "stage/window.hpp"

namespace {

void startScenario(const std::string& faction) {
  const GameFile scenario = readGame("data/Qv03.sqlite");
  if (!scenario.story) throw stage::StepFailed(scenario.error);
  global().myMember.GameHelp = 0;
  startGame(scenario, faction.empty() ? scenario.story->config->InfluenceID : Id(faction),
            [story = scenario.story] { applyDifficulty(*story, {}); });
  while (!myMainGame() || myMainGame()->alpha < 1) global().myStage.advance(10);
}

stage::Window* topOf(stage::Node& layer) {
  const auto windows = layer.children();
  return windows.empty() ? nullptr : dynamic_cast<stage::Window*>(windows.back().get());
}

// With the key of its main button, of its yes, or of the way out. Who has none of them only speaks, and is read on.
void agree(stage::Window& window) {
  for (const char* key : {"Return", "Y", "N"})
    if (stage::buttonWithKey(window, key)) return window.stage()->key(key);
  window.stage()->key("Return");
}

// Until orders may be given, or it is time to stop: messages and proposals are agreed to, windows closed. The call to
// council is declined, for Return would hear memorials without end, and so is a challenge, which asks whom to send.
void sitOutTurn(
    const stage::Driver& driver, const std::function<bool()>& stops = [] { return false; }) {
  constexpr double patience = 600000, glance = 100;
  GlobalConstant& all = global();
  for (double waited = 0; waited < patience; waited += glance) {
    all.myStage.advance(glance);
    if (!all.runningGame) throw stage::StepFailed("the game is over");
    if (stops()) return;
    stage::Window* const question = topOf(all.infoContainer);
    stage::Window* const window = topOf(all.winContainer);
    if (question && driver.reads("是否开始议政")) all.myStage.key("N");
    else if (question) agree(*question);
    else if (window && driver.reads("点选出战的武将")) driver.commands.at("tap")("撤退");
    else if (window && !window->closesAtBack()) agree(*window);
    else if (window) all.myStage.back();
    else if (!all.myActionStatus) return;
  }
  throw stage::StepFailed("the turn does not end");
}

PlayedGame played() {
  if (!myMainGame()) throw stage::StepFailed("no game is open");
  return myMainGame()->played();
}

void playRounds(const stage::Driver& driver, const std::string& count) {
  played();
  if (!(parseNumber(count) >= 0)) throw stage::StepFailed("it takes a number");
  sitOutTurn(driver);
  for (int left = toInt(parseNumber(count)); left > 0; --left) {
    global().myMainGame.doRunningAction();
    if (!global().myActionStatus) throw stage::StepFailed("the turn may not end yet");
    sitOutTurn(driver);
  }
  global().myStage.advance(300);  // the bars slide back
}

void playUntil(const stage::Driver& driver, const std::string& words) {
  played();
  const auto isThere = [&] { return driver.reads(words); };
  sitOutTurn(driver, isThere);
  for (int round = 0; !isThere(); ++round) {
    if (round == roundsPerYear) throw stage::StepFailed("a year has passed without it");
    global().myMainGame.doRunningAction();
    sitOutTurn(driver, isThere);
  }
}

void visit(const std::string& name) {
  const StoryInfo& story = played().story();
  for (City city : story.cities.all())
    if (city.Name() == name) return setMapPosition3(city.point());
  for (Army army : story.armies.all())
    if (army->Name == name) return setMapPosition3(getArmyPosition(army));
  throw stage::StepFailed("there is no such place or army");
}

void choose(stage::Driver& driver, const std::string& name) {
  const auto& tap = driver.commands.at("tap");
  tap(name);
  driver.settle();
  global().myStage.advance(300);
  if (driver.reads("选择对象")) tap(name);
}

}  // namespace

Play::Play(const Launch& launch, stage::Size screen) : host(screen), game(host, launch), driver(host) {
  driver.commands["skip"] = [this](const std::string&) {
    if (global().openningContainer.children().empty()) throw stage::StepFailed("no splash is shown");
    openFrontCover();
    driver.settle();
    host.stage().advance(coverFadeSeconds * 1000);
  };
  driver.commands["start"] = startScenario;
  driver.commands["rounds"] = [this](const std::string& count) { playRounds(driver, count); };
  driver.commands["turnuntil"] = [this](const std::string& words) { playUntil(driver, words); };
  driver.commands["visit"] = visit;
  driver.commands["choose"] = [this](const std::string& name) { choose(driver, name); };
  driver.commands["muster"] = muster;
  driver.commands["promote"] = [](const std::string&) { promote(played().player()); };
  driver.commands["styles"] = [](const std::string&) {
    openStyleSheet(myMainGame() ? std::optional(played()) : std::nullopt);
  };
  driver.commands["close"] = [this](const std::string&) { host.closeAsked(); };
  driver.settle();
}
