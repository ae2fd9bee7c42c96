/*
 * Runs commands on the played game and counts the changes.
 */
#include "toolkit/global/played_game.hpp"

#include "realm/throne/orders/order.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"

// Shares ownership with runningGame but points to the story, so the whole game stays alive with
// it.
std::shared_ptr<StoryInfo> PlayedGame::kept() const { return {global().runningGame, story_}; }

Influence PlayedGame::player() const { return story_->player(); }

Outcome PlayedGame::carryOut(const Command& command) const {
  Outcome outcome = ::carryOut(command);
  if (outcome.done) changed();
  return outcome;
}

void PlayedGame::changed() const { ++global().changes; }
