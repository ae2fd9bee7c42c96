#pragma once
// What the attendees bring before the ruler of their own accord.
#include <functional>
#include <optional>

#include "realm/throne/council/meeting.hpp"

struct Memorial {
  enum Kind { reminder, omen, offer };  // of a sacrifice; of what is to come; of a service, which may be refused
  Kind kind;
  Hero proposer;
  std::string words;
  std::function<std::string()> approve = {};  // of an offer: does it, and tells what came of it, if anything
};

// The first that applies and has not been heard in this meeting. It takes a point and its proposer's round at once.
std::optional<Memorial> hearMemorial(Meeting& meeting);
// Whether there is one to hear; neither the meeting nor the game's chance notices the question.
bool isMemorialWaiting(Meeting meeting);
