#include "realm/common/reports.hpp"

#include "realm/faction/faction.hpp"
#include "store/story.hpp"
#include "store/turn_state.hpp"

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
