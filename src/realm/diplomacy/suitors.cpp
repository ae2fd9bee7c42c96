#include "realm/diplomacy/suitors.hpp"

#include <fmt/format.h>

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/city/garrison.hpp"
#include "realm/city/neighbours.hpp"
#include "realm/common/questions.hpp"
#include "realm/common/reports.hpp"
#include "realm/diplomacy/relations.hpp"
#include "realm/diplomacy/submission.hpp"
#include "realm/faction/faction.hpp"
#include "realm/faction/scores.hpp"
#include "realm/officer/affinity.hpp"
#include "realm/officer/codes.hpp"
#include "realm/officer/skills.hpp"
#include "store/factions.hpp"
#include "store/story.hpp"

namespace {

constexpr double valueToSue = 120, suitorsGift = 1000000;
constexpr int suitorsYears = 3;

double countSoldiers(Influence faction) { return getArmyCount2(faction) + countMen(getInfluenceArmy(faction)); }

bool bordersOn(Influence other, Influence faction) {
  const auto isFactions = [&](City near) {
    return near.isMatchCityLook(Look::mainCity) && near.influence() == faction;
  };
  return std::ranges::any_of(getInfluenceCity(other, Look::mainCity),
                             [&](City city) { return std::ranges::any_of(getNearCity(city), isFactions); });
}

// Who has lost a city to it within the year does not court it, nor do his allies.
bool bearsGrudge(Influence other, Influence faction) {
  const auto isFresh = [&](const LeagueEntry& dealing) {
    return dealing.t == Id(conquestDealing) && dealing.r > faction.story().round() - roundsPerYear;
  };
  return getInfluenceFriendly2League(faction, other->ID) < illWill ||
         std::ranges::any_of(faction->extra.league_record, [&](const auto& book) {
           return isLeague2Influence(other, book.first) && std::ranges::any_of(book.second, isFresh);
         });
}

std::optional<news::Offer> getOffer(Influence faction, Influence other, double value) {
  const double gift = std::min<double>(suitorsGift, other->Money);
  const std::string terms = gift > 0 ? "以" + doNumber(gift, "两") + "为礼，" : "";
  const auto asks = [&](const char* wish) {
    return fmt::format("陛下，{}使者求见，请求{}{}。请问是否执行？", other->InfluenceName, terms, wish);
  };
  if (value > valueToServe && !isAttached2Influence(other, faction->ID) && !hasOutgrown(other, faction))
    return news::Offer{news::Offer::vassalage, other->ID, asks("成为我藩属国"), 0, gift};
  const bool hasAsked = contains(faction->extra.league_ask, other->ID);  // one refusal will do for a year
  if (value > valueToSue && !isLeague2Influence(faction, other->ID) && !hasAsked)
    return news::Offer{news::Offer::league, other->ID, asks("与我同盟三年"), suitorsYears * roundsPerYear, gift};
  return {};
}

std::optional<news::Offer> findKeenestOffer(Influence faction) {
  std::optional<news::Offer> keenest;
  double highest = 0;
  for (Influence other : getAllInfluence2Show(faction.story())) {
    if (isInfluence2Player(other) || other->CultureID == faction->CultureID || !bordersOn(other, faction)) continue;
    if (bearsGrudge(other, faction)) continue;
    const double value = getLeagueValue(faction, other);
    if (auto offer = value > highest ? getOffer(faction, other, value) : std::nullopt) {
      keenest = std::move(offer);
      highest = value;
    }
  }
  return keenest;
}

void acceptAtOnce(Influence lord, const news::Offer& offer) {
  const Influence suitor = lord.story().influences[offer.influence];
  const bool serves = offer.kind == news::Offer::vassalage;
  if (serves && isAttached2Influence(suitor, lord.story().player()->ID))
    addEvent(lord.story(), "属国改投",
             "主公，属国" + suitor->InfluenceName + "背弃我方，转而依附" + lord->InfluenceName + "，自此与我为敌。",
             eventPicture::vassal);
  if (serves) setAttached(suitor, lord);
  else setInfluenceLeague(lord, suitor->ID, 0, Tie::league, offer.rounds);
  addFactionInfo(lord, {suitor->InfluenceName + (serves ? "已成为" + lord->InfluenceName + "的附属国。"
                                                        : "与" + lord->InfluenceName + "结盟三年。"),
                        noteTopic::stateAffairs});
}

}  // namespace

double getLeagueValue(Influence faction, Influence other) {
  constexpr double mostOfOne = 50, ofAnAlly = 20;
  const double closeness = faction.Leader() ? getFriendlyDValue2(faction.Leader(), other.Leader()) / 300 : 0;
  const auto lead = [&](double ours, double theirs, double besides) {
    return std::min(mostOfOne, ours / std::max(1., theirs) + besides);
  };
  return lead(getPeopleCount(faction), getPeopleCount(other), closeness) +
         0.6 * lead(countSoldiers(faction), countSoldiers(other), closeness) +
         0.8 * lead(faction->Money, other->Money, closeness) + 0.5 * lead(faction->Food, other->Food, closeness) +
         lead(getArea(faction), getArea(other), 0) + (isLeague2Influence(faction, other->ID) ? ofAnAlly : 0) +
         getInfluenceFriendly2League(faction, other->ID);
}

double getEnvoysCharm(Hero envoy, Influence other) {
  return envoy ? std::cbrt(getFriendlyDValue2(envoy, other.Leader())) + 5 * isHaveSkill(envoy, heroSkill::eloquence)
               : 0;
}

void refreshInfluenceLeagueAction(Influence faction) {
  StoryInfo& story = faction.story();
  if (!isInfluence2Player(faction) && !story.date().isFstRoundOfYear()) return;
  const std::optional<news::Offer> offer = findKeenestOffer(faction);
  if (!offer) return;
  if (!isInfluence2Player(faction)) return acceptAtOnce(faction, *offer);
  if (offer->kind == news::Offer::league) faction.edit().extra.league_ask.push_back(offer->influence);
  addInformation(story, *offer);
}
