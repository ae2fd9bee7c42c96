#pragma once
#include <string>
#include <string_view>

#include "realm/world/common/event_pictures.hpp"
#include "realm/world/common/note_topics.hpp"
#include "store/news.hpp"
#include "store/records.hpp"

// How rules tell the player what happened.

// These are queued: the map shows them after the turn, or at once in the planning phase. Somebody says a sentence; a
// popup with the event picture of that number; any other popup. All other kinds: realm/world/common/questions.hpp.
void addAlert(StoryInfo& story, std::string content, Hero speaker = {});
void addEvent(StoryInfo& story, std::string title, std::string content, int picture);
void addEvent(StoryInfo& story, news::Event event);

// A note on the player's own affairs, a notice about him, a notice about another faction.
void addMutingInfo(StoryInfo& story, News line);
void addPlayerInfo(StoryInfo& story, News line);
void addEnermyInfo(StoryInfo& story, News line);
// Whichever of the two notices it is. The second also shows it at once, while the days run.
void addNotice(StoryInfo& story, bool isPlayers, News line);
void announceNotice(StoryInfo& story, bool isPlayers, News line);
// A note on a faction's affairs. Of another faction's the player hears nothing, or among the news of the others.
void addMutingInfo(Influence faction, News line);
void addFactionInfo(Influence faction, News line);
void addFactionInfo(StoryInfo& story, bool isPlayers, News line);
// What befalls a city, whosever it is: a note and a popup.
void tellOfRaid(City city, std::string title, const std::string& words, int picture);

// A line for the panel of the running days; outside them it is dropped.
void addRunningInformation(StoryInfo& story, News line);

// Words within a line that is marked as html: whom it is about; the other party and what was gained; a tactic; the
// cause of a loss; what was lost.
std::string inYellow(std::string_view words);
std::string inGreen(std::string_view words);
std::string inOrange(std::string_view words);
std::string inGold(std::string_view words);
std::string inRed(std::string_view words);
