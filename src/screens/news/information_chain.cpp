/*
 * Takes one piece of news from the story's queue and opens the window that suits its kind. The
 * caller's done travels along and is called when the player is through with it, so news is chained
 * by a done that asks for the next. Answers that change the story are applied before done, so that
 * what follows already sees their effect.
 */
#include "screens/news/information_chain.hpp"

#include "base/lists.hpp"
#include "realm/affairs/errands/encounters.hpp"
#include "realm/affairs/news/harm_sites.hpp"
#include "realm/affairs/news/offers.hpp"
#include "realm/affairs/news/queue.hpp"
#include "realm/world/officer/dialogue.hpp"
#include "realm/world/officer/identity.hpp"
#include "screens/battle/reports.hpp"
#include "screens/city/city_titles.hpp"
#include "screens/council/council.hpp"
#include "screens/diplomacy/audiences.hpp"
#include "screens/duels/duels.hpp"
#include "screens/errands/errand_results.hpp"
#include "screens/games/opening.hpp"
#include "screens/lists/officers.hpp"
#include "screens/news/proposal.hpp"
#include "screens/news/ranking.hpp"
#include "screens/officers/naming.hpp"
#include "screens/steward/annual_targets.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/event_popup.hpp"
#include "toolkit/global/announcement.hpp"
#include "toolkit/global/changes.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/officers/speech.hpp"

namespace {

using Done = std::function<void()>;

// The duel ends long after this returns, so the callback has its own copies of the site and the
// foe. The result is settled before done lets the next news come.
void fightAtHarmSite(StoryInfo& story, const news::HarmSite& met, const Done& done) {
  constexpr double explorersMorale = 100;
  const HarmFight fight = beginHarmFight(story, met);
  setBattleSolo2(story.heroes[met.hero], fight.foe, explorersMorale, fight.morale, fight.scene,
                 whileGameRuns([&story, met, foe = fight.foe, done](DuelOutcome outcome) {
                   settleHarmFight(story, met, foe, outcome);
                   done();
                 }));
}

// Has one overload for each kind of news; std::visit does not compile if a kind has none. A new
// overload must see to it that done is called once on each way out, or the chain stops there. The
// visitor is a temporary and its windows outlive it, so callbacks copy done and never hold on to
// this.
struct Herald {
  PlayedGame game;
  Done done;
  // Set from game, which therefore has to be declared above it.
  StoryInfo& story = game.story();

  void say(std::string content, Hero speaker, Done next, bool html = false) const {
    addInformationWin({Message::alert, std::move(content), html, speaker, std::move(next)});
  }

  // A window that goes with its game answers too, and must not reach that game any more.
  std::function<void(bool)> carryOut(news::Answer answer) const {
    // An empty answer is allowed: then there is nothing to change, and only done is called.
    return whileGameRuns([answer = std::move(answer), &story = story, done = done](bool yes) {
      if (answer) answer(story, yes);
      done();
    });
  }

  // Yes and no lead into the same function, so the answer is applied and done called whichever the
  // player picks.
  void ask(Message question, news::Answer answer) const {
    const auto answered = carryOut(std::move(answer));
    question.action = [answered] { answered(true); };
    question.cancel = [answered] { answered(false); };
    question.answers.isUnasked = !question.answers.isYesHarmful();  // else Return says the harmless no
    addInformationWin(std::move(question));
  }

  // The player need not acknowledge his own words.
  void sayAsRuler(const news::Alert& alert, Hero ruler) const {
    // With a situation the content is only material for the ruler's phrase; without one it is the
    // phrase itself. It is announced in passing, and done follows at once, with no window to wait
    // for.
    const std::string words = alert.situation ? getHeroDialog(ruler, alert.situation, alert.content) : alert.content;
    announce(ruler.FullName() + "：" + words);
    done();
  }

  void operator()(const news::Alert& alert) const {
    const Hero speaker = getSpeaker(story, alert.hero);
    // The test for a speaker comes first: no speaker and no leader would otherwise count as equal,
    // and the news would be taken for the ruler's own words.
    if (speaker && speaker == story.player().Leader()) return sayAsRuler(alert, speaker);
    if (alert.situation) return getHeroFeedback(speaker, alert.situation, alert.content, done);
    say(alert.content, speaker, done, alert.html);
  }
  void operator()(const news::Event& event) const { openEvent(event, done); }
  void operator()(const news::Epilogue& epilogue) const { openEpilogue(epilogue, done); }
  void operator()(const news::LostCities& lost) const { openLostCities(story, lost.content, done); }
  void operator()(const news::Ranking& ranking) const { openRanking(story, ranking.chart, done); }
  void operator()(const news::Badge& badge) const { openArmyBadge(story, story.armies[badge.army], badge.badge, done); }
  void operator()(const news::CityTitles&) const { openCityTitles(story, done); }
  void operator()(const news::AnnualReview& review) const {
    // The verdict is copied because the news itself is gone when the review closes. If it is
    // empty, the second window is left out and the chain goes on directly.
    openAnnualReview(story.player(), review, [verdict = review.content, done = done] {
      verdict.empty() ? done() : addInformationWin({.content = verdict, .action = done});
    });
  }
  void operator()(const news::Roster& roster) const {
    std::vector<Hero> heroes;
    for (Id hero : roster.heroes) heroes.push_back(story.heroes[hero]);
    // The list holds ids from when the news was made; those who are not the player's officers now
    // are left out.
    openRoster(roster.title, filtered(heroes, isHero2Player), game, done);
  }
  void operator()(const news::Council& council) const {
    std::vector<Hero> attendees;
    // As with the roster, only those who are the player's now take part.
    for (Id hero : council.attendees) attendees.push_back(story.heroes[hero]);
    openInfluenceMeeting(story.cities[council.city], filtered(attendees, isHero2Player), game, done);
  }
  void operator()(const news::BattleSummary&) const { reportBattles(game, done); }
  void operator()(const news::ErrandResults& results) const { openErrandResults(story, results, done); }

  // The player may not leave without an answer when the question has no words of its own for yes
  // and is no offer. With such words, or as an offer, it can be put aside.
  void operator()(const news::Confirm& question) const {
    ask({.type = Message::confirm,
         .content = question.content,
         .hero = getSpeaker(story, question.hero),
         .answers = {.yes = question.yes, .no = question.no, .mustAnswer = question.yes.empty() && !question.isOffer}},
        question.answer);
  }
  // The stranger is not among the story's officers, so a row is made up for him from the event's
  // name and picture. An event without a choice is a plain alert, yet goes through ask() too, or
  // answerEncounter() would not be run.
  void operator()(const news::Encounter& met) const {
    const InsideEventRow& event = story.reference.events_inside[met.event];
    HeroRow stranger;
    stranger.Name = event.RoleName;
    Hero(&stranger).ThumbPath(Id(event.RoleImage));
    const EncounterWords words = getEncounterWords(event);
    ask({.type = event.isOption > 0 ? Message::confirm : Message::alert,
         .content = words.opening,
         .hero = Hero(&stranger),
         .answers = {.yes = words.yes, .no = words.no, .mustAnswer = true}},
        [met](StoryInfo& game, bool yes) { answerEncounter(game, met, yes); });
  }
  void operator()(const news::Proposal& proposal) const {
    openProposal(story.influences[proposal.influence], proposal.content, carryOut(proposal.answer));
  }
  // A proposal brings its own answer along; an offer is only data, copied here and settled by
  // answerOffer() once the player has chosen.
  void operator()(const news::Offer& offer) const {
    openProposal(story.influences[offer.influence], offer.content,
                 carryOut([offer](StoryInfo& game, bool yes) { answerOffer(game, offer, yes); }));
  }
  void operator()(const news::EnvoyMission& mission) const { openEnvoyMission(story, mission, done); }
  void operator()(const news::Naming& naming) const { openNaming(story.heroes[naming.child], done); }
  void operator()(const news::ArmyNaming& naming) const { openArmyNaming(story.armies[naming.army], done); }
  void operator()(const news::StateName&) const { openStateName(story.player(), done); }
  void operator()(const news::Emperorship&) const { openEmperorship(story.player(), done); }
  void operator()(const news::AnnualTargets&) const { openAnnualTargets(story.player(), done); }
  void operator()(const news::DuelChallenge& duel) const {
    setBattleSolo(story.armies[duel.attack], story.armies[duel.target], false, done);
  }
  // Does not go through ask(), because yes is no answer yet: it starts a duel, and done has to
  // wait until that is settled. Only the flight ends the matter at once, and takes the usual way
  // through carryOut().
  void operator()(const news::HarmSite& met) const {
    // The flag is ignored, since this is reached by no alone.
    const auto flee = carryOut([met](StoryInfo& game, bool) { fleeHarmSite(game, met); });
    addInformationWin(
        {.type = Message::confirm,
         .content = fmt::format("主公，我方探索队【{}】发现了【{}】，遭到对方攻击，是否还击？",
                                story.armies[met.army]->Name, story.reference.eliminate_harm[met.eliminate_id].Name),
         .hero = story.heroes[met.hero],
         .action = [&game = story, met, done = done] { fightAtHarmSite(game, met, done); },
         .cancel = [flee] { flee(false); },
         .answers = {.isUnasked = true, .mustAnswer = true}});
  }
};

}  // namespace

// False means that nothing was waiting, and then done is not called, so the caller must go on by
// himself. With true, done may already have run before this returns, as for the ruler's own words;
// a caller that asks for more news from done has to bear being entered again.
bool showInformation(PlayedGame game, std::function<void()> done) {
  const std::optional<Information> next = takeInformation(game.story());
  if (next) std::visit(Herald{game, std::move(done)}, *next);
  return next.has_value();
}
