#include "realm/affairs/events/sacrifices.hpp"

#include "realm/world/city/place.hpp"
#include "realm/world/common/game_rules.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/faction/scores.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/salary.hpp"
#include "realm/world/offices/offices.hpp"
#include "store/story.hpp"

namespace {

constexpr double chanceOfMisfortune = 0.5;

constexpr const char* offerings[] = {"方士", "铜炉", "玉璧", "铜鼎", "铜兽", "金皿", "银器"};

using enum Misfortune;
// clang-format off
const Sacrifice sacrifices[] = {
    {"S1"_id, "祭黄帝",  2, "C777"_id,  {0.05, 0.3,   0.05,  0.025, 0.035, 0.005, 0.012}, {theft, decline, illness}},
    {"S2"_id, "祭炎帝",  3, "C1610"_id, {0.04, 0.05,  0.004, 0.015, 0.002, 0.001, 0.002}, {fallow, flight}},
    {"S3"_id, "祭白帝", 10, "C031"_id,  {0.03, 0.02,  0.005, 0.022, 0.005, 0.003, 0.006}, {robbers, slump}},
    {"S4"_id, "祭尧帝",  3, "C726"_id,  {0.05, 0.015, 0.018, 0.011, 0.015, 0.002, 0.005}, {fallow, cliques, landGrab}},
    {"S5"_id, "祭舜帝",  7, "C2279"_id, {0.05, 0.022, 0.035, 0.009, 0.012, 0.005, 0.007}, {feud, bookBurning}},
    {"S6"_id, "祭女娲",  2, "C878"_id,  {0.02, 0.018, 0.021, 0.008, 0.021, 0.004, 0.006}, {flight, infantDeath, dullChild}},
};
// clang-format on

// Under this key the game's rules keep the round in which a sacrifice was last beyond the player's power.
Id excuseOf(const Sacrifice& sacrifice) { return Id(sacrifice.code.text() + "-excused"); }

bool holdsTemple(const StoryInfo& story, const Sacrifice& sacrifice) {
  return isCity2Player(story.cities[sacrifice.temple]);
}

// Heaven asks nothing of a lord who, as the month ends, has not the temple or not the offerings.
void excuseTheUnable(StoryInfo& story) {
  if (!story.date().isThirdRoundOfMonth()) return;
  const Influence player = story.player();
  for (const Sacrifice& sacrifice : sacrifices)
    if (sacrifice.month == story.date().month() &&
        (!holdsTemple(story, sacrifice) || getLackingResource(player, getOfferings(player, sacrifice))))
      setSacrificeRounds(story, excuseOf(sacrifice), story.round());
}

}  // namespace

std::span<const Sacrifice> getSacrifices() { return sacrifices; }

Stock getOfferings(Influence faction, const Sacrifice& sacrifice) {
  const std::vector<Id> officesOfTheRites = getOfficesServing(faction.story(), "祭祀省费");
  double peoplePerShare = 10000;
  for (Hero officer : getInfluenceHero(faction))
    for (Id office : officesOfTheRites)
      if (contains(officer->OfficalID, office)) peoplePerShare += getTotalIncome(officer) + getHeroTotal(officer);
  const double shares = getPeopleCount(faction) / peoplePerShare;
  Stock needs;
  for (std::size_t i = 0; i < std::size(offerings); ++i)
    needs.add(Id(offerings[i]), std::ceil(shares * sacrifice.rates[i]));
  return needs;
}

std::vector<const Sacrifice*> getOverdueSacrifices(const StoryInfo& story) {
  std::vector<const Sacrifice*> overdue;
  for (const Sacrifice& sacrifice : sacrifices) {
    if (sacrifice.month == story.date().month() || !holdsTemple(story, sacrifice)) continue;
    const int last = std::max({getSacrificeRounds(story, sacrifice.code),
                               getSacrificeRounds(story, excuseOf(sacrifice)), getStartGameRounds(story)});
    // The calendar leaps over the year 0.
    const int passed = story.round() - last - (last < 0 && story.round() > 0 ? roundsPerYear : 0);
    if (passed > roundsPerYear) overdue.push_back(&sacrifice);
  }
  return overdue;
}

void doInfluenceSacrifice(StoryInfo& story) {
  if (!story.player()) return;
  excuseTheUnable(story);
  const std::vector<const Sacrifice*> overdue = getOverdueSacrifices(story);
  if (overdue.empty() || !story.random.chance(chanceOfMisfortune)) return;
  const Sacrifice* neglected = story.random.pick(overdue);
  befall(story.player(), story.random.pick(neglected->misfortunes), neglected->name);
}
