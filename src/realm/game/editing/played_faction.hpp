#pragma once
#include "realm/game/editing/draft.hpp"

// Hands the played faction to the computer, and takes another or only watches.
class PlayedFactionDraft : public EditDraft {
 public:
  explicit PlayedFactionDraft(StoryInfo& game);
  std::string why() const override;

  // Watching first, then the factions in play; never what is played now.
  const std::vector<EditChoice>& targets() const { return targets_; }
  EditChoice target;  // without an ID until one is chosen

 private:
  std::vector<EditChoice> targets_;
};
