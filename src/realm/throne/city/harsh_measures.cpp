#include "realm/throne/city/harsh_measures.hpp"

#include "base/number_text.hpp"
#include "realm/affairs/actions/plunder.hpp"
#include "realm/affairs/governing/owner.hpp"
#include "realm/affairs/life/death.hpp"
#include "realm/affairs/soldiering/dismissal.hpp"
#include "realm/affairs/soldiering/shelter.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/throne/orders/surroundings.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/reach.hpp"
#include "realm/world/army/status.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/officials.hpp"
#include "realm/world/ways/nearest.hpp"
#include "store/actions.hpp"
#include "store/kinds.hpp"

namespace {

constexpr double mostPlundered = 0.2, plunderedByEqualForce = 0.1, grudgeForPlunder = 20;

std::vector<City> withAttached(City city) {
  std::vector<City> places = getAttachedCity(city);
  places.push_back(city);
  return places;
}

void evacuate(City place, City city, City refuge) {
  for (Hero hero : getCityHero(place))
    if (isLive(hero) && (isPrisoner(hero) || hero->InfluenceID == city->InfluenceID)) hero.Position(refuge->ID);
  settleAround(refuge, settlePeople(city, getTroops(place).all()));
  place.ArmyCount(0);
  place.edit().NormalSoldier = place.edit().HurtSoldier = 0;
}

// Whoever is on the march strikes at any city within reach that is not his lord's: also at one that was until now.
std::vector<Army> getArmiesToRetake(City city) {
  return filtered(getInfluenceArmy(city.influence(), {armyType::battle}), [city](Army army) {
    return isOnMap(army) && !army->isRetreat && distance(army.point(), city.point()) <= getArmyAttackRange2(army);
  });
}

Plunder bootyOf(const CityPlunder& order) {
  const double share = order.share();
  Plunder booty{.target_city = order.receiver->ID,
                .influence = order.faction->ID,
                .people = order.booty == CityPlunder::people ? std::floor(order.target->People * share) : 0,
                .money = std::floor(order.target->extra.money * share)};
  for (const auto& [good, count] : getCitySpeciality(order.target))
    booty.speciality.add(good, std::floor(count * share));
  return booty;
}

}  // namespace

std::string HeroKill::why() const {
  const std::vector<Hero> prisoners = getCityHero2Prisoner(city);
  return firstOf({whyNotAmong(prisoner, prisoners, "狱中并无囚犯。")});
}

std::string HeroKill::apply() const {
  bePutToDeath(prisoner, city->InfluenceID);
  return prisoner.FullName() + "已被处决。";
}

City CityRevoke::refuge() const {
  const std::vector<City> quarters = getOwnQuarters(city);
  return quarters.empty() ? City() : quarters.front();
}

std::string CityRevoke::why() const {
  return firstOf({refuseIf(!getCityArmy(city).empty(), "主公，本城尚有部队驻扎，请先撤离所有部队后，再执行指令。"),
                  refuseIf(city->extra.debit_coin > 0 || city->extra.credit_coin > 0,
                           "主公，本城尚有债务未结清，请先结清债务，再执行指令。"),
                  refuseIf(!refuge(), "这是我方最后的城池，不可放弃。")});
}

Price CityRevoke::price() const {
  const std::vector<Army> near = getArmiesToRetake(city);
  return {.gain = fmt::format("官员与囚犯迁往{}，{}名士兵就地解甲{}", refuge().Name(),
                              sumOf(withAttached(city), [](City place) { return getTroops(place).all(); }),
                              near.empty() ? "" : "；" + nameArmies(near) + "未走远，会再攻占此城"),
          .outlook = Outlook::poor};
}

std::string CityRevoke::apply() const {
  const City home = refuge();
  for (City place : withAttached(city)) evacuate(place, city, home);
  setInfluence(city, Id());
  return fmt::format("已放弃{}，官员尽数迁往{}。", city.Name(), home.Name());
}

std::vector<Army> CityPlunder::armies() const {
  std::vector<Army> ready = filtered(getInfluenceArmy(faction, {armyType::battle}), [this](Army one) {
    return isOnMap(one) && !isChaos(one) && one.Leader() && !one.Leader()->isAction &&
           isAttackEnabled2City(one, target) && distance(one.point(), target.point()) <= getArmyAttackRange2(one);
  });
  std::ranges::stable_sort(ready, std::greater(), [](Army one) { return getArmyCount(one); });
  return ready;
}

std::vector<City> CityPlunder::receivers() const {
  std::vector<City> cities;
  for (const CityDistance& near :
       getNearestCityFromPosition(target.story(), target.point(), {Look::mainCity, faction->ID}))
    cities.push_back(near.city);
  return cities;
}

double CityPlunder::share() const {
  return std::min(mostPlundered,
                  plunderedByEqualForce * getArmyCount(army) / std::max(1., getArmyCount2Defense(target)));
}

std::string CityPlunder::why() const {
  return firstOf({whyNotAmong(army, armies(), "附近没有可出动的部队。"), whyNotAmong(receiver, receivers())});
}

Price CityPlunder::price() const {
  if (!army || !receiver) return {};
  const Plunder taken = bootyOf(*this);
  const double goods = sumOf(taken.speciality, [](const auto& good) { return good.second; });
  return {.days = getUnseenMarchDays(target.point(), receiver.point()),
          .gain = fmt::format("金钱{}、物产{}{}", doNumber(taken.money, "两"), doNumber(goods, "份"),
                              taken.people > 0 ? "、人口" + doNumber(taken.people) : "")};
}

std::string CityPlunder::apply() const {
  const Price expected = price();
  const Plunder taken = bootyOf(*this);
  addAction(target.story(), booty == people ? actionStyle::plunderedPeople : actionStyle::plunderedMoney, expected.days,
            encode(taken));
  target.edit().extra.money -= taken.money;
  target.People(target->People - taken.people);
  for (const auto& [good, count] : taken.speciality) setCitySpeciality2Name(target, good, -count);
  if (target.influence()) setInfluenceFriendly(faction, target->InfluenceID, -grudgeForPlunder);
  markUsed(army.Leader());
  return fmt::format("掠得{}，{}天后运抵{}。", expected.gain, expected.days, receiver.Name());
}
