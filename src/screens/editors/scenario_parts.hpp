#pragma once
// What the lists of the scenario editor share. Their questions and answers are plain text: a typed name is no markup.
#include "base/text.hpp"
#include "screens/global/messages.hpp"
#include "screens/orders/refresh.hpp"
#include "store/story.hpp"

inline void tellPlain(std::string words) { addInformationWin({.content = std::move(words)}); }
inline void askPlain(std::string words, std::function<void()> yes) {
  addInformationWin({.type = Message::confirm, .content = std::move(words), .action = std::move(yes)});
}
inline std::string withoutMarkup(const std::string& words) { return ReplaceAll(words, "<", "＜"); }

/// For the editors of a running game, which raise the edit markers: making a scenario is no cheating.
inline Refresh keepingMarkers(StoryInfo& story, Refresh applied) {
  return [&story, data = story.config->rules.modify_data, preference = story.config->rules.modify_preference, applied] {
    story.config->rules.modify_data = data;
    story.config->rules.modify_preference = preference;
    if (applied) applied();
  };
}

/// The player's own officers, who are kept outside any scenario. `story` lends its tables to their editor.
void openCustomHeroes(StoryInfo& story);
