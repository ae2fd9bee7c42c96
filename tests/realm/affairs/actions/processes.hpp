#pragma once
#include "realm/affairs/actions/dispatch.hpp"
#include "realm/affairs/actions/process.hpp"
#include "support/told.hpp"
#include "support/two_realms.hpp"

// The player's C1 and the computer's C2, each with its ruler, and days that pass for the timed processes alone.
class Processes : public TwoRealms {
 public:
  Action start(Id style, double days, std::string content) {
    return addAction(story, style, days, {std::move(content)});
  }

  void pass(int days) {
    for (int day = 0; day < days; ++day)
      for (Action action : story.actions.all()) doAction(action);
  }

  // A process that is due at once.
  Action run(Id style, std::string content) {
    const Action action = start(style, 1, std::move(content));
    doAction(action);
    return action;
  }

  std::string lastNote() const {
    return story.news.arrMutingInfo.empty() ? "" : story.news.arrMutingInfo.back().content;
  }
  Told lastMessage() const { return lastTold(story); }

  const City capital = place("C1", han);
  const City foreign = city("C2", chu);
  const Hero king = ruler("KING", capital);
  const Hero rival = ruler("RIVAL", foreign);
};
