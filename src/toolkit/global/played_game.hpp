#pragma once
// The game that is played. Only the map screen makes one, for the windows that it opens, and every command asks for it:
// a window that was given no more than a story, as in the editors, shows that story and cannot rule in it.
#include <memory>

#include "store/records.hpp"

struct Command;
struct Outcome;

class PlayedGame {
 public:
  StoryInfo& story() const { return *story_; }
  std::shared_ptr<StoryInfo> kept() const;  // for work that may outlast it
  Influence player() const;                 // none while he only watches

  // Checks, takes the price and applies. All windows then read anew what they show.
  Outcome carryOut(const Command& command) const;
  // For what a window changes without a command.
  void changed() const;

 private:
  friend class MainGame;
  explicit PlayedGame(StoryInfo& story) : story_(&story) {}

  StoryInfo* story_;
};
