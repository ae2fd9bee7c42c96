#include "realm/throne/rites/trial.hpp"

#include <algorithm>

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/affairs/life/charges.hpp"
#include "realm/affairs/life/death.hpp"
#include "realm/throne/rites/evidence.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/estates.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/officials.hpp"
#include "realm/world/officer/opinion.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/actions.hpp"
#include "store/factions.hpp"
#include "store/story.hpp"

namespace {

constexpr const char* misgivings = "臣窃以为主公此番或有屈枉良善，愿主公下次断案之际，更添审慎，以免错谬。";

// Of those with one trait some change it; of those with another, some are moved.
struct TraitReaction {
  Id from, to, moved;
  double chanceOfChange = 0.1;
};
struct CourtReaction {
  TraitReaction quality, ambition;
  bool isPleased;
};

CourtReaction getCourtReaction(Sentence sentence, bool isGuilty) {
  using namespace heroQuality;
  using namespace heroAmbition;
  if (sentence == Sentence::execution && isGuilty)
    return {{treacherous, wavering, selfish}, {hegemon, minister, content}, true};
  if (sentence == Sentence::execution) return {{selfish, wavering, loyal}, {selfless, content, hegemon}, false};
  const bool isJust = isGuilty == (sentence == Sentence::exile);
  if (isJust) return {{wavering, selfish, righteous}, {minister, content, selfless}, true};
  return {{righteous, selfish, righteous}, {selfless, content, minister, 0.05}, false};
}

// Justice wins a man's heart once: else two who accuse each other could be tried by turns until all worship their ruler.
double getDelight(Hero officer) {
  constexpr double delight = 100, devotion = 200;
  return std::clamp(devotion - getHeroGoodOpinion(officer), 0., delight);
}

void react(Hero officer, Id& trait, const TraitReaction& reaction, bool isPleased) {
  constexpr double chanceOfFeeling = 0.3;
  Random& random = officer.story().random;
  const Id before = trait;
  if (before == reaction.from && random.chance(reaction.chanceOfChange)) trait = reaction.to;
  if (before == reaction.moved && random.chance(chanceOfFeeling))
    setHeroGoodOpinion(officer, isPleased ? getDelight(officer) : -random.randomNumber(20, 50));
}

void letCourtReact(Influence faction, const CourtReaction& reaction) {
  for (Hero officer : getFreeOfficers(faction)) {
    if (isLeader2Influence(officer)) continue;
    react(officer, officer.edit().extra.quality, reaction.quality, reaction.isPleased);
    react(officer, officer.edit().extra.ambition, reaction.ambition, reaction.isPleased);
  }
}

Hero getAccuser(Hero prisoner) { return prisoner.story().heroes[prisoner->extra.informer_charge]; }

bool isAnswerable(Hero accuser, Influence faction) {
  return isLive(accuser) && !isPrisoner(accuser) && accuser->InfluenceID == faction->ID && accuser != faction.Leader();
}

std::string reinstate(Hero prisoner, bool isGuilty) {
  const Influence faction = prisoner.influence();
  const Hero accuser = getAccuser(prisoner);
  const bool isJailed = isAnswerable(accuser, faction);
  if (isJailed) arrest(accuser, Charge::slander, prisoner);
  markUsed(prisoner);
  setInfluence(prisoner, HeroIdentity::official, faction->ID);
  return fmt::format("主公，犯人{}已官复原职，{}。{}", prisoner.FullName(),
                     isJailed ? "原检举人" + accuser.FullName() + "已被收监候审"
                              : "但检举人" + accuser.FullName() + "已潜逃或已为囚犯或死亡",
                     isGuilty ? misgivings : "主公真乃明察秋毫之君，此番举措，整治官场歪风，实乃苍生之福也！");
}

// Tells what was found.
std::string confiscate(Hero prisoner, double money, bool isGuilty) {
  const std::string report =
      isGuilty ? fmt::format(
                     "家产核查金钱{}两，土地{}亩，奴仆{}人，所获之物尽入国库，奴仆悉皆释放。"
                     "主公真乃明察秋毫之君，此番举措，为万民除去一大祸害，实乃苍生之福也！",
                     numberText(money), numberText(getHeroArea(prisoner)), numberText(getHeroServant(prisoner)))
               : fmt::format("家产核查金钱仅存{}两，未置田产家丁数人，所获之物尽入国库，家丁悉皆遣散。{}",
                             numberText(money), misgivings);
  settleMoney(prisoner.influence(), moneyAccount::influenceSacrifice, money, {.name = "抄没家产"});
  clearHeroMoney(prisoner);
  clearHeroArea(prisoner);
  clearHeroServant(prisoner);
  return report;
}

void banish(Hero prisoner) {
  constexpr double oppositeSide = 500;
  StoryInfo& story = prisoner.story();
  const Influence judge = prisoner.influence();
  if (judge.Leader()) prisoner.Friendly(judge.Leader()->Friendly + oppositeSide);
  setSimpleHero(prisoner);
  for (Influence host : story.random.randomSort(getAllInfluence2Show(story)))
    if (const City refuge = host == judge ? City() : getInfluenceTargetCity(host))
      return setInfluence(prisoner, HeroIdentity::official, host->ID, refuge->ID);
}

}  // namespace

Evidence getEvidence(Hero prisoner, bool hasTooMuchMoney) {
  using namespace actionStyle;
  for (Id style : {rebellionPlot, embezzlement, landGrabbing, bullying})
    if (findAction(prisoner, style)) return Evidence::proven;
  const bool isRich = hasTooMuchMoney || getHeroArea(prisoner) > 0 || getHeroServant(prisoner) > 0;
  return isRich ? Evidence::wealthy : Evidence::clean;
}

std::vector<Hero> getDefendants(Influence faction) {
  return filtered(getInfluencePrisoner(faction),
                  [&](Hero hero) { return hero->InfluenceID == faction->ID && hero != faction.Leader(); });
}

double getMonthsInPrison(Hero prisoner) {
  return std::max(0.0, std::ceil((prisoner.story().round() - getPrisonTime(prisoner)) / roundsPerMonth));
}

std::string whyNotSentence(Hero prisoner, Sentence sentence) {
  const Hero accuser = getAccuser(prisoner);
  if (sentence != Sentence::reinstatement || !isAnswerable(accuser, prisoner.influence())) return "";
  if (getCity2Position(accuser)->InfluenceID == prisoner->InfluenceID) return "";
  return "主公，原检举人" + accuser.FullName() + "不在我方据点内，故不能处理官复原职。";
}

std::string passSentence(Hero prisoner, Sentence sentence) {
  if (std::string refusal = whyNotSentence(prisoner, sentence); !refusal.empty()) return refusal;
  const Influence faction = prisoner.influence();
  // A search finds five to eight times what a household shows.
  const double found = std::ceil(getHeroMoney(prisoner) * faction.story().random.range(5, 8));
  const bool isGuilty = getEvidence(prisoner, found > tooMuchMoney::inASearch) != Evidence::clean;
  std::string report;
  if (sentence == Sentence::reinstatement) {
    report = reinstate(prisoner, isGuilty);
  } else {
    report = "主公，犯人" + prisoner.FullName() + (sentence == Sentence::execution ? "已经伏法，" : "已经被逐出国境，");
    report += confiscate(prisoner, found, isGuilty);
    if (sentence == Sentence::execution) bePutToDeath(prisoner, faction->ID);
    else banish(prisoner);
  }
  letCourtReact(faction, getCourtReaction(sentence, isGuilty));
  return report;
}
