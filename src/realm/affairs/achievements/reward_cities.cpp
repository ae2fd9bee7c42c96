#include "realm/affairs/achievements/reward_rules.hpp"
#include "realm/affairs/technology/city_technology.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/city/troop_kinds.hpp"
#include "realm/world/city/value_names.hpp"
#include "realm/world/goods/lines.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/ways/grid.hpp"
#include "store/story.hpp"

namespace {

using Keys = RewardKeys<City>;

std::string citiesMeant(const StoryInfo& story, JsonIn condition) {
  const std::string named = namesUnder(condition, "city_id", [&](Id id) { return story.cities[id].Name(); });
  const std::string regions = namesUnder(condition, "area_id", [&](Id id) { return story.reference.area[id].Area; });
  return !named.empty() ? named : (regions.empty() ? "治下" : regions) + "诸城";
}

void addTests(Keys& keys) {
  keys.oneOf("city_id", [](City city) { return city->ID; });
  keys.test("influence_id", [](City city, JsonIn list) { return isFactionListed(city.influence(), list); });
  keys.oneOf("culture_id", [](City city) { return city->CultureID; });
  keys.oneOf("look_id", [](City city) { return Id(city->LookID); });
  keys.oneOf("level_id", [](City city) { return city->LevelID; });
  keys.oneOf("event_id", [](City city) { return city->EventID; });
  keys.oneOf("area_id", getCityAreaID);
  keys.oneOf("area2_id", [](City city) { return Id(city->AreaID); });
  keys.within("people", [](City city) { return city->People; });
}

// Takes an object of goods and their counts.
void addGoods(Keys& keys, std::string key, void (*receive)(City, Id, double)) {
  keys.effects.push_back({std::move(key), {}, [=](City city, JsonIn goods) {
                            for (std::size_t i = 0; goods.kind() == JsonIn::object && i < goods.size(); ++i)
                              receive(city, Id(goods.name(i)), goods[i].asNumber());
                          }});
}

void shift(City city, int CityRow::*axis, double by) {
  city.edit().*axis = toInt((*city).*axis + by);
  refreshMatrix(city.story());
}

void addEffects(Keys& keys) {
  keys.each("name", {"改名", asWritten}, [](City city, Id name) { city.edit().Name = name.text(); });
  keys.add("people_add", "人口", [](City city, double people) { city.People(city->People + people); });
  keys.add("area_add", "田地", &CityRow::Area);
  keys.add("normalsoldier_add", "兵役", &CityRow::NormalSoldier);
  keys.add("armycount_add", "驻军", [](City city, double men) { city.ArmyCount(city->ArmyCount + men); });
  for (const auto& values : {getCultureNames(), getGovernanceNames()})
    for (const CityValueName& one : values) keys.add(one.name + std::string("_add"), one.label, one.value);
  keys.add("position_x", "东迁", [](City city, double by) { shift(city, &CityRow::PositionX, by); });
  keys.add("position_y", "南迁", [](City city, double by) { shift(city, &CityRow::PositionY, by); });
  keys.add("boom_add", "繁荣", setBoom);
  keys.add("earth_add", "地力",
           [](City city, double gain) { city.edit().extra.earth = roundTo(city->extra.earth + gain, 3); });
  keys.each("look_id", {}, [](City city, Id look) { city.LookID(look); });
  keys.each("level_id", {"升为", [](const StoryInfo& story, Id id) { return story.reference.city_level[id].Name; }},
            [](City city, Id level) { city.edit().LevelID = level; });
  keys.each("army_style_add",
            {"可募", [](const StoryInfo& story, Id id) { return story.reference.army_style[id].Style; }}, addArmyStyle);
  keys.each("technology_add",
            {"习得", [](const StoryInfo& story, Id id) { return story.reference.city_technology[id].Name; }},
            [](City city, Id technology) { addTechnology(city, technology); });
  keys.each("speciality", {"出产", asWritten}, setNewSpeciality2City);
  addGoods(keys, "speciality_add", setCitySpeciality2Name);
  addGoods(keys, "store_add", setCityStore2Name);
  keys.add("money_add", "府库", [](City city, double money) { city.edit().extra.money += money; });
  keys.add("food_add", "存粮", [](City city, double food) { city.edit().extra.food += food; });
}

}  // namespace

const RewardKeys<City>& cityRewardKeys() {
  static const Keys all = [] {
    Keys keys;
    keys.audience = citiesMeant;
    addTests(keys);
    addEffects(keys);
    return keys;
  }();
  return all;
}
