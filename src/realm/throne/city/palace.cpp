#include "realm/throne/city/palace.hpp"

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/affairs/actions/capital_relocation.hpp"
#include "realm/affairs/actions/volunteers.hpp"
#include "realm/affairs/court/court.hpp"
#include "realm/affairs/court/halls.hpp"
#include "realm/affairs/map/route_order.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/palace.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/tax.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/character.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/officials.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "realm/world/ways/nearest.hpp"
#include "realm/world/ways/routes.hpp"
#include "store/actions.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

namespace {

constexpr double moneyOfALevel = 100000, foodOfALevel = 300000;
constexpr int supervisionDays = 360, musteringDays = 90;

const Palace& storesOf(City palace) { return palace->extra.king_palace; }
std::string nameOf(Hall hall) { return fmt::format("【{}】", palaceHalls[std::size_t(hall)].name); }

std::string whyNotAmongIfAny(Hero chosen, const std::vector<Hero>& offered) {
  return chosen ? whyNotAmong(chosen, offered) : "";
}

}  // namespace

double HallExtension::money() const { return moneyOfALevel * (getHallLevel(city, hall) + 1); }
double HallExtension::food() const { return foodOfALevel * (getHallLevel(city, hall) + 1); }

Price HallExtension::price() const {
  const double level = getHallLevel(city, hall);
  const Palace& stores = storesOf(city);
  return {.money = std::max(0., money() - stores.money),
          .account = &moneyAccount::influenceSacrifice,
          .food = std::max(0., food() - stores.food),
          .foodAccount = &foodAccount::influenceSacrifice,
          .prospects = {{"等级", level, level + 1},
                        {"内帑", stores.money, std::max(0., stores.money - money())},
                        {"太仓", stores.food, std::max(0., stores.food - food())}}};
}

std::string HallExtension::apply() const {
  setMoney2King(city, -money());
  setFood2King(city, -food());
  city.edit().extra.king_palace.palace_building[std::size_t(hall)] += 1;
  return nameOf(hall) + "已扩建至" + numberText(getHallLevel(city, hall)) + "级。";
}

std::vector<Hero> HallStudy::students() const { return getFreeOfficers(city.influence()); }

std::string HallStudy::why() const {
  return firstOf({whyNotAmongIfAny(ofSkills, students()), whyNotAmongIfAny(ofFormations, students())});
}

std::string HallStudy::apply() const {
  setHallStudent(city, hall, HallCourse::skills, ofSkills);
  setHallStudent(city, hall, HallCourse::formations, ofFormations);
  return nameOf(hall) + (ofSkills || ofFormations ? "的研习已安排妥当，每季皆有进益。" : "暂无人研习。");
}

std::vector<Hero> CourtAppointment::officers() const {
  return filtered(getFreeOfficers(city.influence()),
                  [](Hero officer) { return isServant(officer) && officer->Position && !isJoinArmy(officer); });
}

std::string CourtAppointment::why() const {
  const Hero king = getKing(city.influence());
  return firstOf({refuseIf(!king || getOffical2King(king).size() >= courtPosts.size(), "朝官并无空缺。"),
                  whyNotAmong(officer, officers(), "没有可以入朝的官员。")});
}

std::string CourtAppointment::apply() const {
  const Hero king = getKing(city.influence());
  addOffical2King(king, officer);
  enterCourt(officer, king);
  return "【" + officer.FullName() + "】已入朝侍奉天子。";
}

std::vector<City> CourtRelocation::capitals() const {
  return filtered(getInfluenceCity(city.influence(), Look::mainCity), [&](City other) {
    return other->LevelID == cityLevel::capital && getPalace(other) && getPalace(other) != city;
  });
}

std::string CourtRelocation::why() const {
  return firstOf({refuseIf(capitals().empty(), "尚无都城等级且建有皇宫的城池。"),
                  refuseIf(bool(findAction(city.influence(), actionStyle::capitalRelocation)), "迁都之事已在筹备。"),
                  whyNotAmong(capital, capitals())});
}

std::string CourtRelocation::apply() const {
  addAction(city.story(), actionStyle::capitalRelocation, 0,
            encode(CapitalRelocation{capital->ID, city->BuildingID, city->InfluenceID}));
  return "车驾即日启程，迁往【" + capital.Name() + "】。";
}

std::vector<Hero> MineSupervision::officials() const {
  return filtered(getOffical2King(getKing(city.influence())),
                  [](Hero one) { return !findAction(one, actionStyle::resourceSupervisor); });
}

std::vector<Id> MineSupervision::regions() const {
  std::vector<Id> all;
  for (City mine : getInfluenceCity(city.influence(), Look::worksOrMine)) addOnce(all, Id(mine->AreaID));
  for (Action duty : getAction2Style(city.story(), actionStyle::resourceSupervisor))
    if (duty->influence == city->InfluenceID) removeFirst(all, decode<ResourceSupervisor>(duty->Content).area_id);
  return all;
}

std::string MineSupervision::why() const {
  return firstOf({whyNotAmong(official, officials(), "朝中没有可以出监的官员。"), whyNotAmong(region, regions())});
}

Price MineSupervision::price() const {
  return {.days = supervisionDays, .gain = "矿监越能干，矿税越多；贪墨者则中饱私囊"};
}

std::string MineSupervision::apply() const {
  const Influence faction = city.influence();
  addAction(city.story(), actionStyle::resourceSupervisor, supervisionDays,
            encode(ResourceSupervisor{faction->ID, official->ID, region, city->BuildingID,
                                      getHeroCorruptedValue(official, faction.Leader()), getHeroTotal(official)}));
  return "【" + official.FullName() + "】已出监" + city.story().reference.area2[region].Name + "矿务。";
}

std::vector<Hero> VolunteerCall::leaders() const {
  const auto isFree = [](Hero hero) {
    return isAdult(hero) && hero->isShow > 0 && !getArmyAround(hero) && !findAction(hero, actionStyle::volunteers);
  };
  return fittestFirst(filtered(getInfluenceSimpleHero(city.influence()), isFree), Attribute::control);
}

std::vector<City> VolunteerCall::targets() const {
  const MapPoint home = (leader ? getCity2Position(leader) : getMainCity(city)).point();
  std::vector<City> found;
  for (const CityDistance& near : getNearestCityFromPosition(city.story(), home, {Look::mainCity}))
    if (!isOfHeartland(near.city.influence()) && !isCity2Player(near.city)) found.push_back(near.city);
  return found;
}

std::string VolunteerCall::why() const {
  if (std::string refusal =
          firstOf({whyNotAmong(leader, leaders(), "民间没有可以领军的闲士。"), whyNotAmong(target, targets())});
      !refusal.empty())
    return refusal;
  const City home = getCity2Position(leader);
  return firstOf({refuseIf(home->People < grades[grade].men(), home.Name() + "百姓不足，招不到这许多义军。"),
                  refuseIf(findPath2City(home, target).empty(), noRouteText)});
}

Price VolunteerCall::price() const {
  const double men = grades[grade].men();
  Price price{.money = std::max(0., grades[grade].money - storesOf(city).money),
              .account = &moneyAccount::influenceSacrifice,
              .days = musteringDays,
              .gain = "义军" + doNumber(men, "人")};
  if (const City home = leader ? getCity2Position(leader) : City())
    price.prospects = {{home.Name() + "人口", home->People, std::max(0., home->People - men)}};
  return price;
}

std::string VolunteerCall::apply() const {
  const City home = getCity2Position(leader);
  setMoney2King(city, -grades[grade].money);
  addAction(city.story(), actionStyle::volunteers, musteringDays,
            encode(Volunteers{target->ID, home->ID, leader->ID, grades[grade].men(), findPath2City(home, target),
                              grades[grade].rate, city->ID, grades[grade].money}));
  return "【" + leader.FullName() + "】已在" + home.Name() + "招募义军，不日进讨【" + target.Name() + "】。";
}
