#include "realm/computer/job_holders.hpp"

#include "base/lists.hpp"
#include "realm/faction/faction.hpp"
#include "store/story.hpp"

std::vector<Id> getJob2Hero(Influence faction, Jobs jobs) {
  if (!faction) return {};
  std::vector<Id> holders;
  const auto note = [&](Id officer) {
    if (officer) addOnce(holders, officer);
  };
  if (jobs != Jobs::armyOfficers)
    for (City city : faction.story().influenceCities.of(faction->ID)) note(city->LeaderID);
  if (jobs != Jobs::governors)
    for (Army army : faction.story().influenceArmies.of(faction->ID)) {
      note(army->LeaderID);
      note(army->LieutenantID);
      note(army->CounsellorID);
    }
  return holders;
}

bool holdsPost(Hero hero) {
  const StoryInfo& story = hero.story();
  const auto isHisLords = [&](auto post) { return post->InfluenceID == hero->InfluenceID; };
  return std::ranges::any_of(story.heroArmies.view(hero->ID), isHisLords) ||
         std::ranges::any_of(story.leaderCities.view(hero->ID), isHisLords);
}

std::vector<Hero> getIdleOfficers(Influence faction) {
  return filtered(getFreeOfficers(faction), [](Hero officer) { return !holdsPost(officer); });
}
