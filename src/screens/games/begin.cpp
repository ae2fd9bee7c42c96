/*
 * Reads files into GameFiles and turns a GameFile into the running game. Reading, at once or
 * through a worker, leaves the running game alone; new and saved games both go through play(),
 * which hands the story to the map.
 */
#include "screens/games/begin.hpp"

#include "screens/map/map.hpp"
#include "stage/aside.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/pictures/artworks.hpp"

namespace {

GameFile read(const std::filesystem::path& path, const LoadOptions& options) {
  Loaded loaded = loadStory(path, options);
  return {path, std::move(loaded.story), std::move(loaded.error)};
}

void play(GameFile game, bool isNewGame, std::function<void()> ready) {
  openMap(std::move(game.story), isNewGame, std::move(ready));
  global().dataStoryInfoURL = std::move(game.path);
}

}  // namespace

LoadOptions ownFiles() { return {.key = global().myMember.MemberSecretCode()}; }

GameFile readGame(const std::filesystem::path& path) { return read(path, ownFiles()); }

void whenGameIsRead(stage::Node& owner, const std::filesystem::path& path, std::function<void(GameFile)> done) {
  // Shared by both steps: the worker fills it, and the later call moves it out to `done`.
  const auto game = std::make_shared<GameFile>();
  // The options are taken while the job is made, so the worker does not have to ask global() for
  // them.
  stage::aside(
      owner,
      [game, path, options = ownFiles()] {
        *game = read(path, options);
        measurePlaces();
      },
      [game, done = std::move(done)] { done(std::move(*game)); });
}

// The story must be there: it is written to before anything is checked.
void startGame(GameFile scenario, Id faction, std::function<void()> ready) {
  scenario.story->config->InfluenceID = faction;
  scenario.story->random.state = global().random.next();
  play(std::move(scenario), true, std::move(ready));
}

void continueGame(GameFile save) { play(std::move(save), false, {}); }
