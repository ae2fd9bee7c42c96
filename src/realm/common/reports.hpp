#pragma once
#include <string>

#include "realm/common/note_topics.hpp"
#include "store/news.hpp"
#include "store/records.hpp"

// How rules tell the player what happened.

// These are queued: the map shows them after the turn, or at once in the planning phase. Somebody says a sentence; a
// popup with the event picture of that number; any other popup. All other kinds: realm/common/questions.hpp.
void addAlert(StoryInfo& story, std::string content, Hero speaker = {});
void addEvent(StoryInfo& story, std::string title, std::string content, int picture);
void addEvent(StoryInfo& story, news::Event event);

// A note on the player's own affairs, a notice about him, a notice about another faction.
void addMutingInfo(StoryInfo& story, News line);
void addPlayerInfo(StoryInfo& story, News line);
void addEnermyInfo(StoryInfo& story, News line);
// A note on a faction's affairs. Of another faction's the player hears nothing, or among the news of the others.
void addMutingInfo(Influence faction, News line);
void addFactionInfo(Influence faction, News line);

// A line for the panel of the running days; outside them it is dropped.
void addRunningInformation(StoryInfo& story, News line);
