#pragma once
#include <string_view>

#include "store/information.hpp"
#include "store/records.hpp"

struct InsideEventRow;

// Somebody comes up to an officer in a city: the rows of events_inside.

// His one chance at a row that fits place, season and scene. True: it has come about, and is queued.
bool tryEncounter(Hero hero, std::string_view scene);

// What the stranger says first, and what the answers are called where either of them does something.
struct EncounterWords {
  std::string opening, yes, no;
};
EncounterWords getEncounterWords(const InsideEventRow& event);
// Brings about what follows from the player's answer, and tells of it. What offers no choice knows only a yes.
void answerEncounter(StoryInfo& story, const news::Encounter& encounter, bool yes);
