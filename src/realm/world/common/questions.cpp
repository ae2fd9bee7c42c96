#include "realm/world/common/questions.hpp"

#include "store/story.hpp"

void addInformation(StoryInfo& story, Information information) {
  story.news.arrInformation.push_back(std::move(information));
}

void addReply(StoryInfo& story, Information information) {
  story.news.arrInformation.insert(story.news.arrInformation.begin(), std::move(information));
}
