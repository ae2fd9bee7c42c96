#pragma once
// A tier as the player reads it, and the two forms in which it is shown.
#include "realm/affairs/achievements/measures.hpp"
#include "stage/put.hpp"

struct StoryTier;

struct TierView {
  Id id;
  int number = 0;
  std::string name, goal, picture;
  std::string standing;  // rich: where he stands now; empty once it is reached
  std::vector<std::string> reward;
  double percent = 0;
  bool isFromStart = false;  // nothing that he has done, so there was no reward
  bool isPast = false;       // he once had come so far: progress only rises
  enum State { open, awaitingSeason, claimable, claimed } state = open;
};

TierView viewOf(const FactionMeasures& measures, const AchievementTier& tier, int number);
TierView viewOf(const FactionMeasures& measures, const StoryTier& tier, int number);

// `isNext`: the first of its five that is still to be reached. The button to claim it is named "claim" and its number.
void putTierRow(const stage::Put& on, stage::Box at, const TierView& tier, bool isNext, std::function<void()> claim);
void putTierCard(const stage::Put& on, stage::Box at, const TierView& tier, bool isNext, std::function<void()> claim);
