#pragma once
#include "store/information.hpp"
#include "store/story.hpp"

// The words of a queued message, whatever its kind.
struct Told {
  std::string title, content;
};

inline std::vector<Told> allTold(const StoryInfo& story) {
  std::vector<Told> all;
  const auto note = [&](const auto& kind) {
    Told& told = all.emplace_back();
    if constexpr (requires { kind.title; }) told.title = kind.title;
    if constexpr (requires { kind.content; }) told.content = kind.content;
  };
  for (const Information& information : story.news.arrInformation) std::visit(note, information);
  return all;
}

inline Told lastTold(const StoryInfo& story) {
  return story.news.arrInformation.empty() ? Told() : allTold(story).back();
}

// Throws when the last one is of another kind, or there is none.
template <class Kind> Kind lastQueued(const StoryInfo& story) {
  return std::get<Kind>(story.news.arrInformation.at(story.news.arrInformation.size() - 1));
}
