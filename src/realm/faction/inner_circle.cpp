#include "realm/faction/inner_circle.hpp"

#include "base/lists.hpp"
#include "realm/city/neighbours.hpp"
#include "realm/city/place.hpp"
#include "realm/faction/faction.hpp"
#include "realm/officer/identity.hpp"
#include "realm/steward/ministers.hpp"
#include "store/story.hpp"

std::vector<Hero> getInnerCircle(Influence faction) {
  std::vector<Hero> circle = getLeaderFamily(faction);
  circle.push_back(faction.Leader());
  circle.push_back(faction.Counsellor());
  for (int slot = 1; slot <= ministryCount; ++slot)
    circle.push_back(getInfluenceAssistant(faction, static_cast<Ministry>(slot)));
  std::erase_if(circle, [](Hero hero) { return !isLive(hero); });
  return circle;
}

bool isProminent(Hero hero) {
  return isLeader2Influence(hero) || contains(getInnerCircle(hero.story().player()), hero);
}

bool isPlayersSeat(City city) { return getCapital(city.story().player()) == city; }

bool isPlayersNeighbour(City city) { return std::ranges::any_of(getNearCity2(city), isCity2Player); }

bool isPlayersNeighbour(Influence faction) {
  return std::ranges::any_of(getInfluenceCity(faction, Look::mainCity),
                             [](City city) { return isPlayersNeighbour(city); });
}
