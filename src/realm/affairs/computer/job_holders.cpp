#include "realm/affairs/computer/job_holders.hpp"

#include "base/lists.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/identity.hpp"
#include "store/story.hpp"

bool holdsPost(Hero hero) {
  const StoryInfo& story = hero.story();
  const auto isHisLords = [&](auto post) { return post->InfluenceID == hero->InfluenceID; };
  return std::ranges::any_of(story.heroArmies.view(hero->ID), isHisLords) ||
         std::ranges::any_of(story.leaderCities.view(hero->ID), isHisLords);
}

std::vector<Hero> getIdleOfficers(Influence faction) {
  return filtered(getFreeOfficers(faction), [](Hero officer) {
    return (isServant(officer) || isLeader2Influence(officer)) && !holdsPost(officer);
  });
}
