#include "realm/affairs/events/threats.hpp"

#include "base/lists.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/common/reports.hpp"
#include "store/news.hpp"
#include "store/story.hpp"

namespace {

News describeThreat(Army attacker, const std::string& target) {
  const Influence lord = attacker.influence();
  const std::string whose = lord ? inRed(lord->InfluenceName) + "的" : "";
  return {.content = inYellow(target) + "将受到" + whose + inGreen(attacker->Name) + "攻击。",
          .point = attacker.point(),
          .html = true};
}

}  // namespace

void getBeAttackedList(StoryInfo& story) {
  std::vector<News>& threats = story.news.arrBeAttackedInfo;
  threats.clear();
  for (Army army : story.armies.where([](Army army) { return isOnMap(army) && !isArmy2Player(army); })) {
    if (const Army target = story.armies[army->AttackArmy]; target && isArmy2Player(target))
      threats.push_back(describeThreat(army, target->Name));
    const City city = story.cities[army->AttackCity];
    if (isCity2Player(city)) threats.push_back(describeThreat(army, city.Name()));
  }
}

void calmCities(StoryInfo& story) {
  std::vector<Id> targeted;
  for (Army army : story.armies.where([](Army army) { return isOnMap(army); })) targeted.push_back(army->AttackCity);
  for (City city : story.cities.all())
    if (city->EventID == cityEvent::war && !contains(targeted, city->ID)) city.edit().EventID = cityEvent::calm;
}
