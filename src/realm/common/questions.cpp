// All that writes to the queue, so that nothing else has to know its kinds.
#include "realm/common/questions.hpp"

#include "realm/common/reports.hpp"
#include "store/story.hpp"

void addInformation(StoryInfo& story, Information information) {
  story.news.arrInformation.push_back(std::move(information));
}

void addReply(StoryInfo& story, Information information) {
  story.news.arrInformation.insert(story.news.arrInformation.begin(), std::move(information));
}

void addAlert(StoryInfo& story, std::string content, Hero speaker) {
  addInformation(story, news::Alert{std::move(content), speaker->ID});
}

void addEvent(StoryInfo& story, std::string title, std::string content, int picture) {
  addEvent(story, {std::move(title), std::move(content), picture});
}

void addEvent(StoryInfo& story, news::Event event) { addInformation(story, std::move(event)); }
