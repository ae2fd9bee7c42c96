/*
 * Shows an officer's portrait and tells where he is. The answers come from three sources: the army
 * around him, the city in his Position, and the journey he is on. getCityOrGoal() and
 * isToBeFound() build on the same helpers as the text, so map and words agree.
 */
#include "toolkit/officers/presence.hpp"

#include "realm/world/common/action_styles.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/portrait.hpp"
#include "realm/world/officer/posts.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/actions.hpp"
#include "store/story.hpp"

namespace {

City goalOf(Hero hero) {
  // The first of these styles with an action decides the goal.
  for (Id style : {actionStyle::journey, actionStyle::governorJourney, actionStyle::troopTransfer})
    if (const Action journey = findAction(hero, style)) return hero.story().cities[journey->city];
  return {};
}

City placeOf(Hero hero) { return hero.story().cities[hero->Position]; }

}  // namespace

void putPortrait(stage::Holder& holder, Hero hero, bool small) {
  holder.removeAll();
  if (!hero) return;
  auto& portrait = holder.make<stage::Picture>(getHeroIcon(hero, small), holder.w, holder.h);
  portrait.fit = stage::Fit::cover;
  if (!isLive(hero)) portrait.effect.kind = stage::Effect::grey;
}

std::string getWhereaboutsText(Hero hero) {
  if (!isLive(hero)) return "—";
  // The army is asked before the city, so an officer with troops in a city is shown by his army.
  if (const Army army = getArmyAround(hero))
    return (army.CityPosition() ? army.CityPosition().Name() + " · " : "") + army->Name;
  // The title is added only while he is in the city that he governs.
  if (const City place = placeOf(hero)) return place.Name() + (isLeader2City(hero) == place ? " · 太守" : "");
  const City goal = goalOf(hero);
  return goal ? "赴" + goal.Name() + "途中" : "在途";
}

City getCityOrGoal(Hero hero) { return placeOf(hero) ? placeOf(hero) : goalOf(hero); }

bool isToBeFound(Hero hero) { return isLive(hero) && (getArmyAround(hero) || getCityOrGoal(hero)); }
