/*
 * Loads the shipped scenario from the application folder, throwing when that fails, and turns it
 * into a new game.
 */
#include "support/scenario.hpp"

#include <stdexcept>

#include "base/platform.hpp"
#include "realm/game/turn/turn.hpp"
#include "store/file.hpp"

std::unique_ptr<StoryInfo> loadScenario() {
  Loaded loaded = loadStory(applicationFolder() / "asset/data/Qv03.sqlite");
  if (!loaded.story) throw std::runtime_error(loaded.detail);
  return std::move(loaded.story);
}

std::unique_ptr<StoryInfo> newGame(Id faction, std::uint64_t seed, const Difficulty& difficulty) {
  auto story = loadScenario();
  // Faction and seed are set first, so that prepareGame already finds them in place.
  story->config->InfluenceID = faction;
  story->random.state = seed;
  prepareGame(*story, true);
  applyDifficulty(*story, difficulty);
  return story;
}
