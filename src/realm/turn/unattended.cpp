#include "realm/turn/unattended.hpp"

#include "realm/actions/journeys.hpp"
#include "realm/army/dismissal.hpp"
#include "realm/turn/turn.hpp"
#include "store/news.hpp"
#include "store/story.hpp"

void answerUnattended(StoryInfo& story, const Information& question) {
  if (question.type == Information::harmSite) setArmyDismiss(story.armies[question.army]);
  if (question.type == Information::envoyMission) recallTraveller(story.heroes[question.hero], question.city);
}

void answerUnattended(StoryInfo& story) {
  for (const Information& question : std::exchange(story.news.arrInformation, {})) answerUnattended(story, question);
}

void playUnattended(StoryInfo& story) {
  playTurn(story).finish();
  answerUnattended(story);
}
