#include "screens/start/play.hpp"

#include "base/folders.hpp"
#include "screens/map/main_game.hpp"
#include "screens/start/cover.hpp"
#include "store/file.hpp"

namespace {

void startScenario(const std::string& faction) {
  Loaded loaded = loadStory(shippedAssetFolder() / "data/Qv03.sqlite");
  if (!loaded.story) throw stage::StepFailed(loaded.error);
  if (!faction.empty()) loaded.story->config->InfluenceID = Id(faction);
  loaded.story->random.state = global().random.next();
  openMap(std::move(loaded.story), true);
  while (!myMainGame() || myMainGame()->alpha < 1) global().myStage.advance(10);
}

void visit(const std::string& name) {
  if (!myMainGame()) throw stage::StepFailed("no game is open");
  for (City city : global().dataStoryInfo->cities.all())
    if (city.Name() == name) return setMapPosition3(city.point());
  for (Army army : global().dataStoryInfo->armies.all())
    if (army->Name == name) return setMapPosition3(army.point());
  throw stage::StepFailed("there is no such place or army");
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
  driver.commands["visit"] = visit;
  driver.commands["close"] = [this](const std::string&) { host.closeAsked(); };
  driver.settle();
}
