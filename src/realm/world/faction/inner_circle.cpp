#include "realm/world/faction/inner_circle.hpp"

#include "base/lists.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/offices/ministers.hpp"
#include "store/story.hpp"

std::vector<Hero> getInnerCircle(Influence faction) {
  std::vector<Hero> circle = getLeaderFamily(faction);
  addOnce(circle, faction.Leader());
  addOnce(circle, faction.Counsellor());  // he may hold ministries as well
  for (int slot = 1; slot <= ministryCount; ++slot)
    addOnce(circle, getInfluenceAssistant(faction, static_cast<Ministry>(slot)));
  std::erase_if(circle, [](Hero hero) { return !isLive(hero); });
  return circle;
}

bool isProminent(Hero hero) {
  return isLeader2Influence(hero) || contains(getInnerCircle(hero.story().player()), hero);
}
