#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "base/steps.hpp"
#include "toolkit/global/played_game.hpp"

// Writes a story under the loading overlay. `done` gets what went wrong, or nothing. Failed, it leaves the old file.
void writeStory(std::shared_ptr<StoryInfo> story, std::filesystem::path file, std::string key,
                std::function<void(const std::string& error)> done);

// What is to be told of such an error besides that saving failed: a full disk, a folder that is not his. May be empty.
std::string reasonOf(const std::string& error);

// Writes the game under the loading overlay, tells the player how that ended, and calls back.
void saveGame(PlayedGame game, std::filesystem::path file, std::function<void(bool saved)> done);

// The game as it is when a turn begins, written into the autosave of its round.
class Autosave {
 public:
  explicit Autosave(StoryInfo& story);
  ~Autosave() { steps_.finish(); }  // what has begun is finished, also when the game ends

  bool work(std::chrono::milliseconds usual);  // longer at a higher SaveSpeed; false: it is done
  std::string finish();                        // what went wrong

 private:
  std::string error_;
  Steps steps_;
};

// For when the game ends: writes what no file holds yet into the autosave of its round, and gives what went wrong. While
// a turn runs, and until all that it brought has been read, the autosave from before it brings all of that again.
std::string keepGame();

// For when a fault is about to end the program: writes the played game beside the others, under a name of its own.
void rescueGame();
