#include "realm/common/reports.hpp"

#include "realm/faction/faction.hpp"
#include "store/story.hpp"
#include "store/turn_state.hpp"

void addInformation(StoryInfo& story, Information information) {
  story.news.arrInformation.push_back(std::move(information));
}

void addAlert(StoryInfo& story, std::string content, Hero speaker) {
  addInformation(story, {.type = Information::alert, .content = std::move(content), .hero = speaker->ID});
}

void addEvent(StoryInfo& story, std::string title, std::string content, int picture) {
  addInformation(
      story, {.type = Information::event, .title = std::move(title), .content = std::move(content), .mode = picture});
}

void addMutingInfo(StoryInfo& story, News line) { story.news.arrMutingInfo.push_back(std::move(line)); }
void addPlayerInfo(StoryInfo& story, News line) { story.news.arrPlayerInfo.push_back(std::move(line)); }
void addEnermyInfo(StoryInfo& story, News line) { story.news.arrEnermyInfo.push_back(std::move(line)); }

void addMutingInfo(Influence faction, News line) {
  if (isInfluence2Player(faction)) addMutingInfo(faction.story(), std::move(line));
}

void addFactionInfo(Influence faction, News line) {
  if (isInfluence2Player(faction)) addMutingInfo(faction.story(), std::move(line));
  else addEnermyInfo(faction.story(), std::move(line));
}

void addRunningInformation(StoryInfo& story, News line) {
  if (story.turn.nActionDays > 0) story.news.arrRunningInfo.push_back(std::move(line));
}
