/*
 * Sorts out who and what matters to the player, and passes on news of others accordingly. The
 * tests build on one another: bordersOnPlayer looks at a city's neighbours, isPlayersConcern adds
 * ownership and ties, and the two tellOfNeighbour overloads use them to choose between a report
 * line alone and a line with a popup. Nothing is stored here; each answer is worked out afresh
 * from the story.
 */
#include "realm/faction/inner_circle.hpp"

#include "base/lists.hpp"
#include "realm/city/neighbours.hpp"
#include "realm/city/place.hpp"
#include "realm/common/note_topics.hpp"
#include "realm/common/reports.hpp"
#include "realm/diplomacy/relations.hpp"
#include "realm/faction/faction.hpp"
#include "realm/officer/identity.hpp"
#include "realm/steward/ministers.hpp"
#include "store/story.hpp"

namespace {

bool bordersOnPlayer(City city) { return std::ranges::any_of(getNearCity2(city), isCity2Player); }

// The report line is written in either case; isNear decides about the popup alone.
void tellOfOthers(const News& line, const char* title, int picture, StoryInfo& story, bool isNear) {
  addEnermyInfo(story, line);
  if (isNear) addEvent(story, title, line.content, picture);
}

}  // namespace

std::vector<Hero> getInnerCircle(Influence faction) {
  std::vector<Hero> circle = getLeaderFamily(faction);
  addOnce(circle, faction.Leader());
  addOnce(circle, faction.Counsellor());  // he may hold ministries as well
  for (int slot = 1; slot <= ministryCount; ++slot)
    addOnce(circle, getInfluenceAssistant(faction, static_cast<Ministry>(slot)));
  // Filtering comes last so that it covers family, ruler, counsellor and ministers alike.
  std::erase_if(circle, [](Hero hero) { return !isLive(hero); });
  return circle;
}

bool isProminent(Hero hero) {
  // A ruler passes before the circle is built. Others are looked up in the circle of the player's
  // faction, so a rival's minister does not count.
  return isLeader2Influence(hero) || contains(getInnerCircle(hero.story().player()), hero);
}

bool isPlayersConcern(City city) { return isCity2Player(city) || bordersOnPlayer(city); }

bool isPlayersConcern(Influence faction) {
  return isInfluence2Player(faction) || getLeague2Influence(faction, faction.story().player()->ID) != Tie::none ||
         std::ranges::any_of(getInfluenceCity(faction, Look::mainCity), bordersOnPlayer);
}

bool isPlayersSeat(City city) { return getCapital(city.story().player()) == city; }

// Goes by the border alone, without asking who owns the city.
void tellOfNeighbour(City city, const char* title, const std::string& words, int picture) {
  tellOfOthers({words, noteTopic::stateAffairs, city.point()}, title, picture, city.story(), bordersOnPlayer(city));
}

void tellOfRaid(City city, const char* title, const std::string& words, int picture) {
  addFactionInfo(city.story(), isCity2Player(city), {words, noteTopic::stateAffairs, city.point()});
  addEvent(city.story(), title, words, picture);
}

void tellOfNeighbour(Influence faction, const char* title, const std::string& words, int picture) {
  tellOfOthers({words, noteTopic::stateAffairs}, title, picture, faction.story(), isPlayersConcern(faction));
}
