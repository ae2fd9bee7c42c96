#include "realm/affairs/governing/buildings.hpp"

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/affairs/governing/founding.hpp"
#include "realm/affairs/governing/owner.hpp"
#include "realm/affairs/governing/plots.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/statistics.hpp"
#include "realm/world/city/troop_kinds.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/goods/lines.hpp"
#include "store/story.hpp"

namespace {

const LookContent& contentOf(City city, Id look) { return city.story().reference.city_look[look].Content; }

bool hasPeopleFor(City city, Id look) { return city->People >= contentOf(city, look).people; }
bool hasLevelFor(City city, Id look) {
  return getValue2Level(city) >= getValue2Level(contentOf(city, look).city_level);
}

void payForBuildings(City city, const BuildingPrice& price) {
  useInfluenceResource2Names(city.influence(), price.goods);
  if (price.money <= 0) return;
  settleMoney(city.influence(), moneyAccount::cityDevelopment, price.money, {.city = city->ID});
  city.edit().extra.money += price.money;
  setCityData2Value(city, &CityYear::bm, price.money);
}

}  // namespace

void furnishPlot(City building, City city, Id look) {
  const CityLookRow& row = city.story().reference.city_look[look];
  building.LookID(look);
  building.edit().Name = row.Level;
  building.edit().LevelID = city->LevelID;
  inheritFromParent(building, city);
  const LookEffect& effect = row.Content.effect;
  for (Id good : effect.speciality) setNewSpeciality2City(building, good);
  if (effect.worker) building.People(*effect.worker);
  if (effect.area) building.edit().Area = *effect.area;
  for (Id style : effect.army_style_add) addArmyStyle(city, style);
}

City raiseBuilding(City city, Id look) {
  CityRow row;
  City(&row).BuildingID(city->ID);
  City(&row).AreaID(city->AreaID);
  row.PositionX = row.PositionY = -1;
  row.CultureID = city->CultureID;
  row.extra.delete_enabled = 1;
  const City building = addCity(city.story(), std::move(row));
  setInfluence(building, city->InfluenceID);
  furnishPlot(building, city, look);
  return building;
}

City getCityBuilding(City city, Id look) {
  for (City place : getAttachedCity(city))
    if (place->LookID == look) return place;
  return {};
}

bool isVacantPlot(City place) { return isAttachedCity(place) && (!place->LookID || isEmptyAttachedCity(place)); }

bool isMeantFor(City plot, const CityLookRow& look) {
  const LookCondition& condition = look.Content.condition;
  const bool fits = plot->LookID ? condition.callup == plot->LookID
                                 : isMatchCityLook(look.ID, Look::investable) && condition.money > 0;
  const bool belongsHere = !condition.city_id || condition.city_id == plot->BuildingID;
  return fits && belongsHere && !isMatchCityLook(look.ID, Look::palace);
}

std::vector<Id> getPlotOffers(City plot) {
  std::vector<Id> looks;
  if (!isVacantPlot(plot)) return looks;
  for (const CityLookRow& look : plot.story().reference.city_look)
    if (isMeantFor(plot, look)) looks.push_back(look.ID);
  return getUnbuilt(isAttachedCity(plot), looks);
}

BuildingPrice getBuildingPrice(const StoryInfo& story, const std::vector<Id>& looks) {
  BuildingPrice price;
  for (Id look : looks) {
    const LookContent& content = story.reference.city_look[look].Content;
    price.money += content.condition.money;
    // The goods may stand under either key; what is asked for is what is spent.
    for (const auto& [good, count] : content.resource.empty() ? content.condition.resource : content.resource)
      if (count > 0) price.goods.add(good, count);
  }
  return price;
}

bool hasGrownFor(City city, Id look) { return hasPeopleFor(city, look) && hasLevelFor(city, look); }

std::string whyNotBuild(City city, Id look, const Stock& held) {
  if (!city.influence() || !city.story().reference.city_look.has(look)) return "此地不能营建。";
  if (getCityBuilding(city, look)) return "本城已有此建筑。";
  const BuildingPrice price = getBuildingPrice(city.story(), {look});
  if (city.influence()->Money < price.money) return "金钱不足。";
  if (!hasPeopleFor(city, look)) return "主城人口不足。";
  if (!hasLevelFor(city, look)) return "主城等级不足。";
  for (const auto& [good, count] : price.goods)
    if (held.count(good) < count) return good.text() + "资源不足。";
  return "";
}

std::string whyNotBuild(City city, Id look) { return whyNotBuild(city, look, getInfluenceResource(city.influence())); }

City buildInCity(City city, Id look) {
  if (!whyNotBuild(city, look).empty()) return {};
  payForBuildings(city, getBuildingPrice(city.story(), {look}));
  return raiseBuilding(city, look);
}

City buildOnPlot(City plot, Id look) {
  const City city = isAttachedCity(plot);
  if (!contains(getPlotOffers(plot), look) || !whyNotBuild(city, look).empty()) return {};
  payForBuildings(city, getBuildingPrice(city.story(), {look}));
  furnishPlot(plot, city, look);
  return plot;
}

std::vector<Id> getUnbuilt(City city, const std::vector<Id>& looks) {
  std::vector<Id> standing, missing;
  for (City place : getAttachedCity(city)) standing.push_back(place->LookID);
  for (Id look : looks)
    if (!contains(standing, look)) addOnce(missing, look);
  return missing;
}

std::vector<CityPlan> getWithinMeans(const std::vector<CityPlan>& plans) {
  std::vector<CityPlan> possible;
  if (plans.empty() || !plans.front().city.influence()) return possible;
  const Influence faction = plans.front().city.influence();
  double money = faction->Money;
  Stock held = getInfluenceResource(faction);
  for (const CityPlan& plan : plans) {
    CityPlan chosen{plan.city};
    for (Id look : getUnbuilt(plan.city, plan.looks)) {
      const BuildingPrice price = getBuildingPrice(faction.story(), {look});
      const auto isHeld = [&](const auto& good) { return held.count(good.first) >= good.second; };
      if (!hasGrownFor(plan.city, look) || money < price.money || !std::ranges::all_of(price.goods, isHeld)) continue;
      money -= price.money;
      for (const auto& [good, count] : price.goods) held.add(good, -count);
      chosen.looks.push_back(look);
    }
    if (!chosen.looks.empty()) possible.push_back(std::move(chosen));
  }
  return possible;
}

void build(const std::vector<CityPlan>& plans) {
  for (const auto& [city, looks] : plans) {
    payForBuildings(city, getBuildingPrice(city.story(), looks));
    for (Id look : looks) raiseBuilding(city, look).edit().extra.upper_city = city->ID;
  }
}

std::string whyNotBuildAll(City city, const std::vector<Id>& looks) {
  const std::vector<Id> missing = getUnbuilt(city, looks);
  const bool isTown = city.isMatchCityLook(Look::townOrVillage);  // it has no inner city with further sites
  if (missing.empty() || !city.influence())
    return "陛下，【" + city.Name() + (isTown ? "】所有建筑已建成。" : "】所有建筑已建成或先修建内城。");
  const BuildingPrice price = getBuildingPrice(city.story(), missing);
  std::vector<std::string> lacking;
  if (city.influence()->Money < price.money) {
    lacking.push_back("金钱" + doNumber(price.money, "两"));
  } else {
    const Stock held = getInfluenceResource(city.influence());
    for (const auto& [good, count] : price.goods)
      if (held.count(good) < count) lacking.push_back("【" + good.text() + "】" + numberText(count) + "份");
  }
  return lacking.empty() ? "" : "陛下，【" + city.Name() + "】建成所有建筑还需" + join(lacking, "，") + "。";
}

bool buildAllInCity(City city, const std::vector<Id>& looks) {
  if (!whyNotBuildAll(city, looks).empty()) return false;
  build({{city, getUnbuilt(city, looks)}});
  return true;
}
