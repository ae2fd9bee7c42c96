#include "realm/affairs/actions/process.hpp"

#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/posts.hpp"
#include "realm/world/officer/whereabouts.hpp"

bool countDown(Action action) {
  if (action->Days == 0) return false;
  action.edit().Days -= 1;
  return true;
}

bool isDueEvery(Action action, int days) { return toInt(action->Days) % days == 0; }

void runAgain(Action action, double days) { action.edit().Days = days; }

City cityOfFaction(const StoryInfo& story, Id city, Id faction) {
  const City found = story.cities[city];
  return story.influences[faction] && found->InfluenceID == faction ? found : City();
}

Hero heroOfFaction(const StoryInfo& story, Id hero, Id faction) {
  const Hero found = story.heroes[hero];
  return story.influences[faction] && found->InfluenceID == faction ? found : Hero();
}

bool isFreeForErrand(Hero hero) {
  return isLive(hero) && !isHero2SpecialityIdentity(hero) && !isLeader2City(hero) && !isJoinArmy(hero);
}
