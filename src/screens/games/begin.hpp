#pragma once
// From a file to the map. Reading changes nothing; only what was read whole ends the game that is running.
#include <functional>

#include "realm/world/faction/watcher.hpp"
#include "stage/node.hpp"
#include "store/file.hpp"

// A scenario or a save in memory, not played yet.
struct GameFile {
  std::filesystem::path path;
  std::shared_ptr<StoryInfo> story;  // none: it cannot be read
  std::string error;                 // why not, for the player
};
GameFile readGame(const std::filesystem::path& path);
// Lets a worker read it, and calls on a later frame, unless the owner has left the stage.
void whenGameIsRead(stage::Node& owner, const std::filesystem::path& path, std::function<void(GameFile)> done);

// What reads the files of the player's account, and those of none.
LoadOptions ownFiles();

// A new game with a seed of its own. `ready` is called when the map stands.
void startGame(GameFile scenario, Id faction, std::function<void()> ready = {});
void continueGame(GameFile save);
