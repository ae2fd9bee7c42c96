#include "realm/affairs/computer/reclaim.hpp"

#include "base/lists.hpp"
#include "base/text.hpp"
#include "realm/affairs/battle/conquest.hpp"
#include "realm/affairs/governing/owner.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/world/city/combat.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "store/story.hpp"

namespace {

constexpr double garrisonToReclaim = 18000, detachment = 3000;
constexpr std::size_t mostCitiesAMonth = 3;
constexpr int reclaimPicture = 219;

bool canReclaim(City city) {
  return isCapital2Area(city) && city.Leader() && city.Leader()->isAction == 0 && city->ArmyCount > garrisonToReclaim;
}

// It looks at one place only; none when that is too strong, or has only just changed hands.
City findWeakPlace(City capital) {
  const City place = capital.story().random.pick(filtered(getCity2Area(capital), [&](City city) {
    return isAnyLook(city, {Look::mainCity, Look::mineOrFieldWorks}) && isAttackEnabled2City(capital, city);
  }));
  return place->ArmyCount < detachment && getCityArmy2Battle(place).empty() && !hasJustFallen(place) ? place : City();
}

}  // namespace

void refreshEmbodyCity2Area2(Influence faction) {
  if (!isInfluence2Player(faction)) return;
  StoryInfo& story = faction.story();
  std::vector<std::string> reports;
  for (City capital : story.random.randomSort(filtered(getInfluenceCity(faction, Look::mainCity), canReclaim))) {
    const City place = findWeakPlace(capital);
    if (!place) continue;
    for (Hero official : getCityHero2Offical(place)) bePrisoner(official, faction->ID, place->ID);
    setInfluence(place, faction->ID);
    place.ArmyCount(detachment);
    reports.push_back("【" + capital.Name() + "】太守" + capital.Leader().FullName() + "率三千军收复【" + place.Name() +
                      "】");
    if (reports.size() == mostCitiesAMonth) break;
  }
  if (!reports.empty()) addEvent(story, "收复周边", join(reports, "\n"), reclaimPicture);
}
