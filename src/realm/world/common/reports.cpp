#include "realm/world/common/reports.hpp"

#include "realm/world/city/place.hpp"
#include "realm/world/common/questions.hpp"
#include "realm/world/faction/faction.hpp"
#include "store/story.hpp"
#include "store/turn_state.hpp"

namespace {

std::string inColour(std::string_view colour, std::string_view words) {
  std::string line;
  line.reserve(words.size() + 30);  // what stands around them
  line.append("<font color='#").append(colour).append("'>").append(words).append("</font>");
  return line;
}

}  // namespace

void addAlert(StoryInfo& story, std::string content, Hero speaker) {
  addInformation(story, news::Alert{std::move(content), speaker->ID});
}

void addEvent(StoryInfo& story, std::string title, std::string content, int picture) {
  addEvent(story, {std::move(title), std::move(content), picture});
}

void addEvent(StoryInfo& story, news::Event event) { addInformation(story, std::move(event)); }

void addMutingInfo(StoryInfo& story, News line) { story.news.arrMutingInfo.push_back(std::move(line)); }
void addPlayerInfo(StoryInfo& story, News line) { story.news.arrPlayerInfo.push_back(std::move(line)); }
void addEnermyInfo(StoryInfo& story, News line) { story.news.arrEnermyInfo.push_back(std::move(line)); }

void addNotice(StoryInfo& story, bool isPlayers, News line) {
  if (isPlayers) addPlayerInfo(story, std::move(line));
  else addEnermyInfo(story, std::move(line));
}

void announceNotice(StoryInfo& story, bool isPlayers, News line) {
  addRunningInformation(story, line);
  addNotice(story, isPlayers, std::move(line));
}

void addMutingInfo(Influence faction, News line) {
  if (isInfluence2Player(faction)) addMutingInfo(faction.story(), std::move(line));
}

void addFactionInfo(Influence faction, News line) {
  addFactionInfo(faction.story(), isInfluence2Player(faction), std::move(line));
}

void addFactionInfo(StoryInfo& story, bool isPlayers, News line) {
  if (isPlayers) addMutingInfo(story, std::move(line));
  else addEnermyInfo(story, std::move(line));
}

void tellOfRaid(City city, std::string title, const std::string& words, int picture) {
  addFactionInfo(city.story(), isCity2Player(city), {words, noteTopic::stateAffairs, city.point()});
  addEvent(city.story(), std::move(title), words, picture);
}

void addRunningInformation(StoryInfo& story, News line) {
  if (story.turn.nActionDays > 0) story.news.arrRunningInfo.push_back(std::move(line));
}

std::string inYellow(std::string_view words) { return inColour("FFFF00", words); }
std::string inGreen(std::string_view words) { return inColour("00FF00", words); }
std::string inOrange(std::string_view words) { return inColour("FF6600", words); }
std::string inGold(std::string_view words) { return inColour("FFCC00", words); }
std::string inRed(std::string_view words) { return inColour("FF0000", words); }
