#include "realm/affairs/governing/devastation.hpp"

#include "base/lists.hpp"
#include "realm/affairs/governing/owner.hpp"
#include "realm/affairs/governing/plots.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/ways/nearest.hpp"
#include "store/history.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"
#include "store/turn_state.hpp"

namespace {

// The numbers of the buildings' looks: 315 for L315.
constexpr int fields[] = {315, 316, 317, 318, 319, 320, 321, 322, 323, 324, 325, 326,
                          327, 328, 329, 336, 337, 338, 339, 340, 341, 342, 343, 344};
constexpr int heavyBuildings[] = {111, 113, 115, 120, 121, 125, 136, 138, 140, 145, 146, 150, 151, 157, 158, 163,
                                  164, 165, 166, 167, 168, 178, 179, 184, 185, 186, 187, 188, 189, 196, 200, 202,
                                  203, 204, 207, 209, 220, 221, 234, 247, 251, 254, 255, 258, 259, 260, 281, 283,
                                  284, 288, 289, 290, 291, 292, 293, 294, 295, 296, 297, 299, 300};
constexpr int lightBuildings[] = {101, 103, 104, 106, 109, 116, 122, 123, 124, 126, 128, 129,
                                  131, 134, 141, 147, 148, 149, 152, 155, 160, 172, 177, 183,
                                  192, 193, 197, 198, 210, 212, 248, 256, 301, 302, 303};
constexpr int richBuildings[] = {110, 112, 135, 137, 142, 159, 169, 170, 173, 194,
                                 195, 228, 229, 230, 231, 244, 245, 252, 262};

std::span<const int> getExposedLooks(Id event) {
  switch (event) {
    case cityEvent::flood:
    case cityEvent::locusts: return fields;
    case cityEvent::earthquake: return heavyBuildings;
    case cityEvent::storm: return lightBuildings;
    case cityEvent::riot: return richBuildings;
    default: return {};
  }
}

// An entry of the player's history: a city that he has lost to nobody, and the realm as it stood then.
struct LostCity {
  int type = 0;
  Id city, city_look, city_level, target_city_id, influence_id;
  std::string city_name, target_city_name, influence_name, influence_color, influence_leader_icon,
      influence_leader_name;
  Map<RealmShare> citys;

  static void fields(Fields& f) {
    using Self = LostCity;
    F(type), F(city), F(city_name), F(city_look), F(city_level), F(citys), F(target_city_name), F(target_city_id);
    F(influence_id), F(influence_name), F(influence_color), F(influence_leader_icon), F(influence_leader_name);
  }
};

void recordLoss(City city, City refuge) {
  constexpr int byRiot = 2;
  const Influence faction = city.influence();
  LostCity entry{byRiot,
                 city->ID,
                 city->LookID,
                 city->LevelID,
                 refuge->ID,
                 faction->ID,
                 city.Name(),
                 refuge.Name(),
                 faction->InfluenceName,
                 faction->Color,
                 faction.Leader()->ThumbPath->text(),
                 faction.Leader().FullName()};
  for (const RealmShare& share : city.story().turn.objCity2Influence)
    entry.citys[share.influence_id ? share.influence_id : Id("empty")] = share;
  addInfluenceDevelopment(city.story(), encode(entry));
}

}  // namespace

void removeBuilding2Event(City city, Id event) {
  if (!city.isMatchCityLook(Look::mainCity)) return;
  StoryInfo& story = city.story();
  const double chance = (33 - getMathSQRT(city->JianZhu)) / 100;
  const std::string& cause = story.reference.city_event[event].Event;
  for (City building : getAttachedCity(city)) {
    const bool isExposed = !isNewBuilding(building) && contains(getExposedLooks(event), building->LookID->number());
    if (!isExposed || !story.random.chance(chance)) continue;
    addFactionInfo(city.influence(), {city.Name() + "因" + cause + "，导致" + building.Name() + "损坏。",
                                      noteTopic::damage, city.point()});
    clearCity2Attached(building);
  }
}

void abandonCity(City city) {
  constexpr int picture = 148;
  if (!city.influence()) return;
  StoryInfo& story = city.story();
  const City refuge = getNearestCity(story, city.point(), {Look::mainCity, city->InfluenceID, city->ID});
  if (!refuge) return;
  if (isCity2Player(city)) recordLoss(city, refuge);
  for (Army army : getCityArmy(city)) army.Position(refuge->ID);
  for (Hero official : getCityHero2Offical(city)) official.Position(refuge->ID);
  for (Hero prisoner : getCityHero2Prisoner(city)) prisoner.Position(refuge->ID);
  setInfluence(city, {});
  addEvent(story, "驱逐太守", "由于城内民众暴动无法制止，官员纷纷弃城逃跑，部队撤离，" + city.Name() + "成了空城。",
           picture);
}
