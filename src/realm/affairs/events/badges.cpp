#include "realm/affairs/events/badges.hpp"

#include "realm/world/army/army.hpp"
#include "realm/world/army/equipment.hpp"
#include "realm/world/common/questions.hpp"
#include "realm/world/faction/faction.hpp"
#include "store/story.hpp"

namespace {

constexpr std::size_t mostBadges = 4;
constexpr double scoreForABadge = 100;

bool isVeteran(Army army) {
  return isMilitary(army) && army->isOut && getMonths(army) >= roundsPerYear &&
         army->extra.army_badge.size() < mostBadges;
}

std::vector<Id> getDeservedBadges(Army army) {
  std::vector<Id> deserved;
  for (const BadgeRow& badge : army.story().reference.army_badge)
    if (!isHaveBadge(army, badge.ID) && getScore2Badge(army, badge.ID) >= scoreForABadge) deserved.push_back(badge.ID);
  return deserved;
}

void decorateOneArmy(Influence faction) {
  StoryInfo& story = faction.story();
  for (Army army : story.random.randomSort(filtered(getInfluenceArmy(faction), isVeteran))) {
    const Id badge = story.random.pick(getDeservedBadges(army));
    if (!badge) continue;
    army.edit().extra.army_badge.push_back(badge);
    if (isArmy2Player(army)) addInformation(story, news::Badge{army->ID, badge});
    return;
  }
}

}  // namespace

void doArmyBadge(StoryInfo& story) {
  for (Influence faction : story.influences.all()) decorateOneArmy(faction);
}
