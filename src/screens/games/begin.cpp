#include "screens/games/begin.hpp"

#include "screens/global/global.hpp"
#include "screens/map/map.hpp"

namespace {

void play(GameFile game, bool isNewGame, std::function<void()> ready) {
  openMap(std::move(game.story), isNewGame, std::move(ready));
  global().dataStoryInfoURL = std::move(game.path);
}

}  // namespace

LoadOptions ownFiles() { return {.key = global().myMember.MemberSecretCode()}; }

GameFile readGame(const std::filesystem::path& path) {
  Loaded loaded = loadStory(path, ownFiles());
  return {path, std::move(loaded.story), std::move(loaded.error)};
}

void startGame(GameFile scenario, Id faction, std::function<void()> ready) {
  scenario.story->config->InfluenceID = faction;
  scenario.story->random.state = global().random.next();
  play(std::move(scenario), true, std::move(ready));
}

void continueGame(GameFile save) { play(std::move(save), false, {}); }
