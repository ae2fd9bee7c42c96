#pragma once
#include <optional>

#include "store/information.hpp"

class StoryInfo;

// Takes the next thing that the player is to see or decide: his lost cities, the queue, the jailbreaks, his officers who
// fled back, the battles. What concerns somebody who is no more is passed over.
std::optional<Information> takeInformation(StoryInfo& story);
// True while any of those sources holds something, though it may turn out to concern nobody any more.
bool isInformationWaiting(const StoryInfo& story);
