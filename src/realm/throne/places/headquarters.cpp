#include "realm/throne/places/headquarters.hpp"

#include "base/extremes.hpp"
#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/affairs/map/route_order.hpp"
#include "realm/throne/army/field_order.hpp"
#include "realm/throne/army/marching.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/throne/places/garrisons.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/army/status.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/combat.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/city/troop_kinds.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/officials.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/armies.hpp"
#include "store/story.hpp"

namespace {

template <class List> auto withinRange(City headquarters, const List& all) {
  const double range = getCityEffectRange(headquarters);
  return filtered(all, [&](auto one) { return distance(one.point(), headquarters.point()) < range; });
}

Hero bestFreeOfficial(City city, double (Hero::*ability)() const) {
  return greatestOf(filtered(getCityHero2Offical(city), [](Hero hero) { return hero->isAction == 0; }), ability);
}

Price priceOfMission() {
  Price price;
  price.goods.add(Id("兵家"), 10);
  return price;
}

std::string whyNoAgent(Hero agent) { return refuseIf(!agent, "暂未有合适人选执行任务。"); }

std::string whyNoStrategists(City city) {
  return refuseIf(bool(getLackingResource(city.influence(), priceOfMission().goods)),
                  "资源不足。本任务需要消耗【兵家】10份。");
}

// The counsellor speaks to the ruler, who may be the agent himself.
std::string proposalOf(Hero agent) {
  return "主公，臣建议" + (isLeader2Influence(agent) ? "您亲自" : "派" + agent.FullName()) + "携带10名兵家";
}
std::string successOf(Hero agent) { return "主公，" + (isLeader2Influence(agent) ? "您" : agent.FullName()) + "成功"; }

double controlOf(Hero hero) { return hero ? hero.Control() : 0; }

// What the agent's cunning and the commander at home add to either mission, less what the way takes.
double backingOf(City headquarters, Hero agent, Army target) {
  return getMathPow(agent->MouLue, 0.3) - getMathPow(distance(target.point(), headquarters.point()), 0.3) +
         std::sqrt(controlOf(headquarters.Leader()));
}

// Spread over its units. The last man stays: an army is not destroyed by rumours.
double desert(Army army, double men) {
  const double before = getArmyCount(army);
  setArmyCount2Average(army, -std::clamp(men, 0., std::max(0., before - 1)));
  return before - getArmyCount(army);
}

// Those that are still within the walls leave as from any city.
CityArmyGo departureOf(const HeadquartersAttack& attack) {
  return {.city = attack.city,
          .armies = filtered(attack.armies, [](Army army) { return bool(army.CityPosition()); }),
          .goal = {.city = attack.target->ID},
          .rationDays = attack.rationDays};
}

}  // namespace

void setConscription(City headquarters, bool isOn) { headquarters.edit().extra.auto_soldier_N100 = isOn ? 1 : 0; }

std::vector<City> getForeignPlacesInRange(City headquarters) {
  return filtered(withinRange(headquarters, headquarters.story().cities.all()), [&](City place) {
    return place.isMatchCityLook(Look::mainCity) && isCity2Influence(place) &&
           place->InfluenceID != headquarters->InfluenceID;
  });
}

std::vector<Army> getForeignArmiesInRange(City headquarters) {
  const auto all = getAllArmy2Type(headquarters.story(), {armyType::battle, armyType::bandits});
  return filtered(withinRange(headquarters, all),
                  [&](Army army) { return army->InfluenceID != headquarters->InfluenceID; });
}

std::vector<Army> getOwnArmiesInRange(City headquarters) {
  const auto own = getInfluenceArmy(headquarters.influence(), {armyType::battle});
  return filtered(withinRange(headquarters, own), [](Army army) { return army->isOut > 0; });
}

bool SabotageMission::isOffered() const {
  constexpr double broken = 30;
  return target->Morale > broken;
}

Hero SabotageMission::agent() const { return bestFreeOfficial(city, &Hero::Intelligence); }

std::string SabotageMission::question() const {
  return proposalOf(agent()) + "潜入" + target->Name + "实施破坏，必定有所斩获。";
}

std::string SabotageMission::why() const {
  return firstOf({whyNotAmong(target, getForeignArmiesInRange(city)),
                  refuseIf(!isOffered(), "敌军士气已溃，无须再去。"), whyNoAgent(agent()), whyNoStrategists(city)});
}

Price SabotageMission::price() const { return priceOfMission(); }

std::string SabotageMission::apply() const {
  const Hero hero = agent(), leader = target.Leader(), counsellor = target.Counsellor();
  markUsed(hero);
  const double strike = 0.2 * hero.Intelligence() + 10 * isHaveSkill(hero, heroSkill::confusion) +
                        5 * isHaveSkill(hero, heroSkill::winHearts) + backingOf(city, hero, target);
  const double guard = std::sqrt(controlOf(leader)) + (counsellor ? std::sqrt(counsellor.Intelligence()) : 0);
  const double discipline = getOfficerSkill(target, heroSkill::discipline);
  const double strangeness = std::sqrt(getFriendlyDValue(hero, leader));

  std::vector<std::string> report{successOf(hero) + "潜入" + target->Name + "实施扰乱破坏"};
  if (const double loss = std::min(100., std::ceil(strike - guard - discipline - strangeness)); loss > 0) {
    target.edit().Morale -= loss;
    report.push_back("其士气下降" + numberText(loss));
  }
  const double unrest = strike - 5 * discipline - 3 * getOfficerSkill(target, heroSkill::benevolence);
  if (const double fled = desert(target, std::ceil(unrest * city.story().random.range(50, 100))); fled > 0)
    report.push_back("士兵逃走" + numberText(fled) + "员");
  if (strike - controlOf(leader) - strangeness > 0 && setArmyChaos(target)) report.push_back("并陷入混乱");
  return join(report, "，") + "。";
}

bool ReliefMission::isOffered() const { return getMenLacking(target) > 0; }
Hero ReliefMission::agent() const { return bestFreeOfficial(city, &Hero::Control); }

std::string ReliefMission::question() const {
  return proposalOf(agent()) + "和3000部队支援" + target->Name + (target->Name.ends_with("军") ? "" : "军") +
         "，必定有所裨益。";
}

std::string ReliefMission::why() const {
  return firstOf({whyNotAmong(target, getOwnArmiesInRange(city)), refuseIf(!isOffered(), "此军已经满员。"),
                  whyNoAgent(agent()), refuseIf(city->ArmyCount < men, "暂未有3000驻军执行任务。"),
                  whyNoStrategists(city)});
}

Price ReliefMission::price() const { return priceOfMission(); }

std::string ReliefMission::apply() const {
  constexpr double stirring = 100;
  const Hero hero = agent();
  markUsed(hero);
  const double relief = 0.3 * hero.Control() + 10 * isHaveSkill(hero, heroSkill::rally) +
                        5 * isHaveSkill(hero, heroSkill::discipline) + backingOf(city, hero, target);
  std::vector<std::string> effects{"增加了三千兵员"};
  if (const double gain = std::min(100., std::ceil(getMathSQRT(relief))); gain > 0) {
    target.edit().Morale += gain;
    effects.push_back("士气增加了" + numberText(gain));
  }
  if (relief > stirring) {
    setArmyEncourage(target);
    effects.push_back("并进入高昂状态");
  }
  reinforceFromGarrison(target, city, men);
  return successOf(hero) + "支援了" + target->Name + "部队" + join(effects, "，") + "。";
}

std::vector<Id> TroopTeaching::styles() const {
  std::vector<Id> learnt;
  for (Hero official : getCityHero2Offical(city))
    for (Id style : official->extra.army_style_building)
      if (city.story().reference.army_style.has(style) && !contains(getArmyStyle(city), style)) addOnce(learnt, style);
  return learnt;
}

std::string TroopTeaching::apply() const {
  std::vector<std::string> names;
  for (Id style : styles()) {
    addArmyStyle(city, style);
    names.push_back("【" + city.story().reference.army_style[style].Style + "】");
  }
  if (names.empty()) return "主公暂无新的专属兵种可组建。";
  return "主公，军府【" + city.Name() + "】已增加了" + join(names, "、") + "兵种。";
}

std::vector<Army> HeadquartersAttack::armiesReady() const {
  std::vector<Army> ready = getArmiesReady(city);
  for (Army army : getOwnArmiesInRange(city))
    if (whyNoOrders(army).empty()) ready.push_back(army);
  return ready;
}

double HeadquartersAttack::mostDaysOfRations() const { return departureOf(*this).mostDaysOfRations(); }

std::vector<City> HeadquartersAttack::targets() const {
  return filtered(getForeignPlacesInRange(city), [this](City place) { return isAttackEnabled2City(city, place); });
}

std::string HeadquartersAttack::whyOutOfReach(City place) const {
  for (Army army : armies)
    if (const RouteVerdict verdict = judgeRouteChange(army, {.city = place->ID}); !verdict.order)
      return verdict.refusal.empty() ? noRouteText : verdict.refusal;
  return "";
}

std::string HeadquartersAttack::why() const {
  const std::string refusal =
      firstOf({whyNotAmong(armies, armiesReady(), "暂未有合适的部队。"), whyNotAmong(target, targets()),
               whyNotWithin(rationDays, 0, CityArmyGo::mostRationDays)});
  return refusal.empty() ? whyOutOfReach(target) : refusal;
}

Price HeadquartersAttack::price() const {
  CityArmyGo march = departureOf(*this);
  Price price = march.price();
  march.armies = armies;
  for (const std::string& obstacle : describeObstacles(march.outlook(), target)) price.gain += obstacle + "。";
  price.outlook = Outlook::poor;
  return price;
}

std::string HeadquartersAttack::apply() const {
  const CityArmyGo departure = departureOf(*this);
  for (Army army : armies) {
    if (contains(departure.armies, army)) continue;
    setOrder(army, judgeRouteChange(army, departure.goal).order->task);
  }
  departure.apply();
  return fmt::format("主公，{}支部队已奉命进攻【{}】。", armies.size(), target.Name());
}
