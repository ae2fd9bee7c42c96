#include "realm/affairs/actions/process.hpp"

#include <fmt/format.h>

#include "realm/world/common/reports.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/posts.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "realm/world/ways/nearest.hpp"
#include "store/story.hpp"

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

City getReceiver(StoryInfo& story, Id goal, Id faction, const std::string& goods) {
  const Influence owner = story.influences[faction];
  const City lost = story.cities[goal];
  if (!owner || lost.influence() == owner) return owner ? lost : City();
  const City refuge = getNearestCity(story, lost.point(), {Look::mainCity, faction});
  addFactionInfo(owner, {fmt::format("运往{}的{}因其地已失，{}。", lost.Name(), goods,
                                     refuge ? "改运" + refuge.Name() : "就此散失"),
                         noteTopic::transport, lost.point()});
  return refuge;
}

bool isFreeForErrand(Hero hero) {
  return isLive(hero) && !isHero2SpecialityIdentity(hero) && !isLeader2City(hero) && !isJoinArmy(hero);
}
