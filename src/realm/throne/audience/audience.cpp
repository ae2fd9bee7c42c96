#include "realm/throne/audience/audience.hpp"

#include <fmt/format.h>

#include "base/extremes.hpp"
#include "base/lists.hpp"
#include "realm/throne/audience/court_case.hpp"
#include "realm/throne/audience/hearing.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/palace.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/faction/scores.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/officials.hpp"
#include "store/factions.hpp"
#include "store/story.hpp"

namespace {

struct Gate {
  DecreeKind kind;
  int standing;
  const char* rebuke;
};
constexpr Gate gates[] = {
    {DecreeKind::reward, 680, "表彰诸侯，乃天子恩泽，必由朕定夺，岂容臣下妄议！"},
    {DecreeKind::demotion, 1680, "贬黜诸侯，乃国之重典，必由朕乾纲独断，岂容臣下妄议！"},
    {DecreeKind::ennoblement, 1280, "敕封诸侯，乃朕乾纲独断之权，岂容臣下妄议！"},
    {DecreeKind::talentSearch, 780, "以朝廷名义广纳贤才，此系国之重器所托，岂容臣下妄议！"},
    {DecreeKind::militaryPost, 1080, "擢拔一品将才，此系国之重器所托，岂容臣下妄议！"},
    {DecreeKind::prisoner, 980, "以朝廷名义缉拿钦犯，必由朕亲部署，卿等但听令而行！"},
    {DecreeKind::expedition, 1780, "放肆！国之大事，在祀与戎，纵股肱重臣尚需慎议，何况汝等！"},
    {DecreeKind::edict, 980, "制颁国法，乃天子之职。众卿当循律奉职，不得怠忽！"},
    {DecreeKind::fusion, 1880, "诸侯废立，封地划归，朕自当乾纲独断，岂容臣下妄议！"},
    {DecreeKind::vassal, 1680, "诸侯划归节制，朕自当乾纲独断，岂容臣下妄议！"},
    {DecreeKind::annexation, 1780, "诸侯划归节制，朕自当乾纲独断，岂容臣下妄议！"},
};

const Gate& gateOf(DecreeKind kind) { return *std::ranges::find(gates, kind, &Gate::kind); }

CourtEntry drawEntry(Influence faction) {
  Random& random = faction.story().random;
  const std::vector<Hero> officers = filtered(getFreeOfficers(faction), std::not_fn(isLeader2Influence));
  CourtEntry entry{.faction = faction, .isEnvoy = isForeignPeople(faction)};
  entry.option = toInt(random.randomNumber(0, 100)) % (entry.isEnvoy ? kindsOfRequest : kindsOfPetition);
  if (entry.isEnvoy && faction->Money < getPriceOffered(entry.option)) entry.option = requestForGrain;
  entry.hero = officers.empty() ? faction.Leader() : random.pick(officers);
  // Who serves the ruler is bound to him already, and who is fighting him must make his peace first.
  const Id ruler = faction.story().player()->ID;
  const bool mayAlly = getLeague2Influence(faction, ruler) <= Tie::league && !isFoe(faction, ruler);
  if (!entry.isEnvoy && !mayAlly && entry.option == petitionOfAlliance) entry.option = 0;
  if (entry.isEnvoy || entry.option != petitionOfMerits) return entry;
  entry.target_hero = greatestOf(officers, &Hero::Control);
  if (!entry.target_hero) entry.option = 0;
  return entry;
}

bool isOpen(const CourtEntry& entry) { return !entry.isDealtWith && entry.faction && entry.faction->isShow > 0; }

bool isTimeToSeekTalent(const StoryInfo& story) {
  constexpr int sixthMonth = 5, twelfthMonth = 11;
  return isOneOf(story.date().month(), {sixthMonth, twelfthMonth}) && story.date().isSecRoundOfMonth();
}

}  // namespace

Hero Audience::king() const { return getKing(faction()); }
bool Audience::isSelfKing() const { return king() && king() == faction().Leader(); }

Hero Audience::firstMinister() const {
  const Hero counsellor = faction().Counsellor();
  if (counsellor && counsellor->Position == city->ID) return counsellor;
  return attendants.empty() ? Hero() : attendants.front();
}

Audience beginAudience(City city, std::vector<Hero> attendants) {
  constexpr double fewestHeard = 5, mostHeard = 8;
  StoryInfo& story = city.story();
  Audience audience{.city = city, .attendants = std::move(attendants)};
  markUsed(audience.faction().Leader());
  for (Influence other : story.random.randomSort(getAllInfluence2Show(story)))
    if (other != audience.faction()) audience.entries.push_back(drawEntry(other));
  for (const bool envoys : {true, false}) {
    double turns = story.random.randomNumber(fewestHeard, mostHeard);
    for (CourtEntry& entry : audience.entries)
      if (entry.isEnvoy == envoys && entry.hero) entry.isHeard = turns-- > 0;
  }
  return audience;
}

std::vector<CourtEntry*> getWaiting(Audience& audience, bool envoys) {
  std::vector<CourtEntry*> waiting;
  for (CourtEntry& entry : audience.entries)
    if (entry.isEnvoy == envoys && entry.isHeard && isOpen(entry)) waiting.push_back(&entry);
  return waiting;
}

double getCourtStanding(Influence faction) { return getInfluencePower2(faction) + getInfluenceAuthority(faction); }

std::string getEmperorsGreeting(const Audience& audience) {
  constexpr double pillar = 1000, reliedOn = 600, tolerated = 300;
  if (audience.isSelfKing()) return "";
  const double standing = getCourtStanding(audience.faction());
  const std::string title = getInfluenceStyleName(audience.faction());
  const std::string address = "【" + audience.faction().Leader()->FamilyName + title + "】";
  if (standing > pillar)
    return address + "劳苦功高，月余未见，朕心甚念。此一月间国事繁杂，皆赖【" + title +
           "】裁断施行，真乃社稷之柱石也。";
  if (standing > reliedOn)
    return address + "今国事纷纭，朕精力有限，正需倚仗【" + title + "】之才智谋断与筹策经营，以安社稷。";
  if (standing > tolerated) return address + "有何本章上奏？若无所奏，便在侧列席，候朕传唤。";
  return address + "若肯辅朕，朕必厚待之。若不然，幸垂慈悲舍朕而去。";
}

double getStandingNeeded(DecreeKind kind) { return gateOf(kind).standing; }

DecreeBar whyNotMove(const Audience& audience, DecreeKind kind) {
  const Gate& gate = gateOf(kind);
  const bool standsHigh = getCourtStanding(audience.faction()) > gate.standing;
  if (kind == DecreeKind::edict) {
    if (standsHigh && getPalace(audience.city)->extra.king_palace.support_enough[0] > 0) return {};
    return {fmt::format("{}【君主实力与权威之和必须大于{}，且前廷供给正常】",
                        audience.isSelfKing() ? "陛下威令未行于天下，此时颁诏，诸侯必不奉行。" : gate.rebuke,
                        gate.standing),
            audience.isSelfKing() ? audience.firstMinister() : audience.king()};
  }
  if (kind == DecreeKind::talentSearch) {
    if (audience.hasSoughtTalent) return {.words = "本轮纳贤已完成。"};
    if (!isTimeToSeekTalent(audience.city.story())) return {.words = "朝廷纳贤，只在每年六月中旬和十二月中旬举行。"};
  }
  if (standsHigh || audience.isSelfKing()) return {};
  return {fmt::format("{}【君主实力与权威之和，必须大于{}】", gate.rebuke, gate.standing), audience.king()};
}

DecreeSitting getSitting(const Audience& audience) {
  DecreeSitting sitting{.king = audience.king(), .city = audience.city, .proposers = audience.attendants};
  for (const CourtEntry& entry : audience.entries)
    if (!entry.isEnvoy && entry.faction && entry.faction->isShow > 0)
      (entry.isDealtWith ? sitting.lordsDealtWith : sitting.lords).push_back(entry.faction->ID);
  return sitting;
}

void noteDecree(Audience& audience, DecreeKind kind, Id lordDealtWith) {
  if (kind == DecreeKind::talentSearch) audience.hasSoughtTalent = true;
  for (CourtEntry& entry : audience.entries)
    if (entry.faction->ID == lordDealtWith) entry.isDealtWith = true;
}

std::vector<LordAtCourt> getLordsAtCourt(const StoryInfo& story) {
  const double playersPower = story.player() ? getInfluencePower2(story.player()) : 0;
  std::vector<LordAtCourt> lords;
  for (Influence faction : filtered(getAllInfluence2Show(story), isOfHeartland)) {
    const double power = getInfluencePower2(faction);
    lords.push_back({.faction = faction,
                     .contribution = faction->extra.king_contribution,
                     .authority = getInfluenceAuthority(faction),
                     .power = power,
                     .lead = std::max(0., playersPower - power),
                     .troops = getArmyCount2(faction) + countMen(getInfluenceArmy(faction))});
  }
  std::ranges::stable_sort(lords, std::greater(),
                           [](const LordAtCourt& lord) { return std::pair(lord.contribution, lord.authority); });
  return lords;
}
