#include "realm/throne/army/teams.hpp"

#include <fmt/format.h>

#include "realm/affairs/actions/building_site.hpp"
#include "realm/affairs/computer/army_templates.hpp"
#include "realm/affairs/soldiering/departure.hpp"
#include "realm/throne/army/site_work.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/officer/officials.hpp"
#include "realm/world/ways/grid.hpp"
#include "realm/world/ways/nearest.hpp"
#include "store/story.hpp"

namespace {

constexpr double craftsmen = 100;  // of the city's people, in every build team

Price priceOfPass() {
  Price price{.money = 1000000};
  price.goods.add(Id("木材"), 100000);
  price.goods.add(Id("砖块"), 10000);
  price.goods.add(Id("粘土"), 10000);
  return price;
}

// No town stands there, and no team is on its way to found it.
bool isFree(const StoryInfo& story, const StationRow& station) {
  const auto isBoundThere = [&station](Army team) { return team->extra.building_id == station.ID; };
  return !story.cities.has(station.CityID) && story.armies.where(isBoundThere).empty();
}

std::string whyNoRoute(City city, const PathChoice& goal) {
  return refuseIf(goal.path.empty() || !moveGrid(city.story()).contains(goal.path), "请在地图上规划路线。");
}

Army sendOut(ArmyRow row, City city, const Route& route) {
  const Army team = addArmy(city.story(), std::move(row));
  setOrder(team, {ArmyOrder::march, {}, route});
  setArmyOutside(team);
  return team;
}

}  // namespace

std::string whyNoPass(City city) {
  const Price price = priceOfPass();
  return refuseIf(city.influence()->Money < price.money || getLackingResource(city.influence(), price.goods),
                  "主公，如需建设关口，金钱需1000000两，木材100000份，砖块10000份，粘土10000份。");
}

std::vector<Id> Army2Build::looks() const {
  const bool hasTowns = !stations().empty();
  return filtered(getSiteLooks(city.story()), [hasTowns](Id one) { return one != siteLook::newTown || hasTowns; });
}

std::vector<Id> Army2Build::stations() const {
  const StoryInfo& story = city.story();
  std::vector<Id> regions;  // the nearest first
  for (const CityDistance& near : getNearestCityFromPosition(story, city.point(), {Look::mainCity}))
    if (const Id region = getCityAreaID(near.city); !contains(regions, region)) regions.push_back(region);
  auto free = story.reference.city_station.where([&](const StationRow& one) { return isFree(story, one); });
  std::ranges::stable_sort(free, {}, [&](const StationRow* one) { return std::ranges::find(regions, one->AreaID); });
  std::vector<Id> ids;
  for (const StationRow* one : free) ids.push_back(one->ID);
  return ids;
}

std::vector<Hero> Army2Build::leaders() const {
  const std::vector<Hero> idle = getIdleOfficials(city);
  return sparedFirst(isFacilityLook(look) ? leastAbleFirst(idle) : fittestFirst(idle, Attribute::control));
}

double Army2Build::workers() const { return city.story().reference.city_look[look].Content.condition.worker_need; }

ArmyRow Army2Build::draft() const {
  const StoryInfo& story = city.story();
  ArmyRow row = makeArmyToBuild(city);
  const Army team(&row);
  team.LeaderID(leader->ID);
  team.point(goal.path.empty() ? city.point() : moveGrid(story).cornerOf(goal.path.back()));
  row.ArmyCount[armySlot::leader] = craftsmen;
  row.ArmyStyle[labourersSlot] = standardArmyStyle;
  row.ArmyCount[labourersSlot] = workers();
  row.extra.building_type = look;
  if (look == siteLook::newTown) row.extra.building_id = station;
  row.Name = getSitePlan(team).name + "工匠";
  return row;
}

std::string Army2Build::why() const {
  const bool hasOwnCommand = look == siteLook::port || look == siteLook::pass;
  return firstOf({look == siteLook::pass ? whyNoPass(city) : "", hasOwnCommand ? "" : whyNotAmong(look, looks()),
                  look == siteLook::newTown ? whyNotAmong(station, stations()) : "",
                  whyNotAmong(leader, leaders(), whyNobodyIsIdle(city)),
                  refuseIf(city->NormalSoldier < workers(), fmt::format("兵役不足，须{}人。", workers())),
                  refuseIf(city->People < craftsmen, "本城人口不足。"), whyNoRoute(city, goal)});
}

Price Army2Build::price() const {
  if (!look) return {};
  const LookCondition& condition = city.story().reference.city_look[look].Content.condition;
  Price price = look == siteLook::pass ? priceOfPass() : Price{.money = condition.money, .goods = condition.resource};
  price.payee = city;
  if (city->NormalSoldier >= workers())
    price.prospects = {{"兵役", city->NormalSoldier, city->NormalSoldier - workers()}};
  ArmyRow row = draft();
  const SitePlan plan = getSitePlan(Army(&row));
  price.gain = plan.gain;
  if (leader) price.gain += fmt::format("到后开工，{}天建成。", plan.days);
  if (const auto settlers = city.story().reference.city_look[look].Content.effect.worker;
      settlers && isFacilityLook(look))
    price.gain += fmt::format("建成时由本城迁去{}人。", *settlers);
  if (goal.path.empty()) return price;
  const std::string near = getNearestCity(city.story(), Army(&row).point()).Name();
  const bool isFit = isFitSiteAt(Army(&row), goal.path.back());
  price.gain += isFit ? "工地在" + near + "附近。" : "所选之地不宜建设，到后须另择地。";
  const bool isInDanger = leadsPastFoes(Army(&row), goal.path);
  if (isInDanger) price.gain += "途中有敌，恐难到达。";
  price.outlook = isFit && !isInDanger ? Outlook::good : Outlook::poor;
  return price;
}

std::string Army2Build::apply() const {
  const Army team = sendOut(draft(), city, goal.path);
  city.People(city->People - craftsmen);
  city.edit().NormalSoldier -= workers();
  return "【" + team->Name + "】已出发，到达之后请下令开工。";
}

std::vector<Hero> InfluenceExplore::leaders() const {
  return sparedFirst(fittestFirst(getIdleOfficials(city), Attribute::power));
}

std::string InfluenceExplore::why() const {
  return firstOf({whyNotAmong(leader, leaders(), whyNobodyIsIdle(city)),
                  refuseIf(city->ArmyCount < std::max(leastMen, men), "本城兵力不足。"),
                  whyNotWithin(men, leastMen, city->ArmyCount), whyNoRoute(city, goal)});
}

Price InfluenceExplore::price() const { return {.prospects = {{"驻军", city->ArmyCount, city->ArmyCount - men}}}; }

std::string InfluenceExplore::apply() const {
  ArmyRow row = makeArmyToExplore(city);
  Army(&row).LeaderID(leader->ID);
  row.ArmyCount[armySlot::leader] = men;
  sendOut(std::move(row), city, goal.path);
  city.ArmyCount(city->ArmyCount - men);
  return "探索队已出发。";
}
