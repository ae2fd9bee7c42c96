/*
 * Empties the player's news queue without a screen. playUnattended runs a turn to its end, then
 * answerUnattended takes the items out one by one and hands each to a CautiousLord, whose overload
 * for that kind refuses, turns back, flees or does nothing. The answers act on the same story that
 * the turn has just changed, so they come after it.
 */
#include "realm/game/turn/unattended.hpp"

#include "realm/affairs/actions/journeys.hpp"
#include "realm/affairs/errands/encounters.hpp"
#include "realm/affairs/news/harm_sites.hpp"
#include "realm/affairs/news/offers.hpp"
#include "realm/affairs/news/queue.hpp"
#include "realm/game/turn/turn.hpp"
#include "realm/throne/steward/annual_targets.hpp"
#include "store/story.hpp"

namespace {

// Visitor over the kinds of news. It has no catch-all, so a kind that none of the overloads
// accepts stops the build until someone decides how to answer it.
struct CautiousLord {
  StoryInfo& story;

  // A question may carry no callback; then there is nothing to tell, and it simply drops out of
  // the queue.
  void decline(const news::Answer& answer) const {
    if (answer) answer(story, false);
  }

  void operator()(const news::Confirm& question) const { decline(question.answer); }
  void operator()(const news::Proposal& proposal) const { decline(proposal.answer); }
  void operator()(const news::Offer& offer) const { answerOffer(story, offer, false); }
  void operator()(const news::EnvoyMission& mission) const {
    recallTraveller(story.heroes[mission.hero], mission.city);
  }
  void operator()(const news::AnnualTargets&) const { stopAnnualTargets(story.player()); }
  void operator()(const news::HarmSite& met) const { fleeHarmSite(story, met); }
  void operator()(const news::Encounter& met) const { answerEncounter(story, met, false); }

  // He leaves these as they are.
  void operator()(const news::Naming&) const {}
  void operator()(const news::ArmyNaming&) const {}
  void operator()(const news::StateName&) const {}
  void operator()(const news::Emperorship&) const {}
  void operator()(const news::Council&) const {}
  void operator()(const news::DuelChallenge&) const {}

  // These ask nothing.
  void operator()(const news::Alert&) const {}
  void operator()(const news::Event&) const {}
  void operator()(const news::LostCities&) const {}
  void operator()(const news::Ranking&) const {}
  void operator()(const news::Badge&) const {}
  void operator()(const news::CityTitles&) const {}
  void operator()(const news::AnnualReview&) const {}
  void operator()(const news::Roster&) const {}
  void operator()(const news::Epilogue&) const {}
  void operator()(const news::BattleSummary&) const {}
  void operator()(const news::ErrandResults&) const {}
};

}  // namespace

// The queue is asked again after each answer, so news that an answer adds is dealt with in the
// same call.
void answerUnattended(StoryInfo& story) {
  while (const std::optional<Information> next = takeInformation(story)) std::visit(CautiousLord{story}, *next);
}

void playUnattended(StoryInfo& story) {
  // finish() runs through the points where playTurn would yield to a screen; nothing is shown or
  // answered until the turn is over.
  playTurn(story).finish();
  answerUnattended(story);
}
