#pragma once
#include "store/story.hpp"

// Who speaks, and on what occasion.
struct SpeakerTraits {
  std::string_view type;
  bool isLeader = false;
  std::string_view sex;
  bool isWife = false;  // a spouse of the player's ruler
  Id personality, ambition, quality, culture;
};

// The lines that fit, in table order: pick one. A window picks with a generator of its own, not with the game's.
std::vector<const DialogRow*> getHeroDialog(const StoryInfo& story, const SpeakerTraits& speaker);
