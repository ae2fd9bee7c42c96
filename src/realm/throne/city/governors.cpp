#include "realm/throne/city/governors.hpp"

#include <fmt/format.h>

#include "base/list_text.hpp"
#include "base/lists.hpp"
#include "realm/affairs/actions/travel.hpp"
#include "realm/affairs/battle/targets.hpp"
#include "realm/throne/officer/postings.hpp"
#include "realm/throne/orders/destinations.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/city/combat.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/officer/health.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/officials.hpp"
#include "realm/world/officer/posts.hpp"

namespace {

// The site of a great work that he oversees and would leave for that city.
City leavesWork(Hero officer, City target) {
  const City site = officer ? officer.story().cities[officer->Position] : City();
  return site && site != target && EngineeringManager(site) == officer ? site : City();
}

// The only one who can lead a border's garrison out.
bool isNeededOnBorder(Hero officer) {
  const City post = officer.story().cities[officer->Position];
  return isOnBorder(post) && lacksGeneral(post, officer);
}

}  // namespace

CityLeader CityLeader::asItStands(City city) {
  const auto place = std::ranges::find(policies, city->DevelopmentID) - policies.begin();
  // Conquest ends conscription: whoever is sent there first takes it up again.
  return {city, city.Leader(), int(place % std::ssize(policies)), city->extra.auto_immigrant > 0,
          city->extra.auto_soldier > 0 || !city.Leader()};
}

std::vector<Hero> CityLeader::candidates() const {
  const std::vector<Hero> eligible = filtered(getPlacedOfficials(city.influence()), [this](Hero hero) {
    return !isLeader2Influence(hero) && !isDying(hero) && isMatchCityLeader(hero, city);
  });
  // Walls under attack want a commander, whatever he knows.
  std::vector<Hero> heroes =
      getAttackers(city).empty() ? fittestFirst(eligible, getHeroTotal) : fittestFirst(eligible, Attribute::control);
  const std::vector<Hero> generals = filtered(heroes, isNeededOnBorder);
  std::ranges::stable_sort(heroes, {}, [&](Hero hero) {
    const bool isGeneral = contains(generals, hero), isAway = isGeneral || hero->Position != city->ID;
    return std::pair(isAway, isGeneral || isLeader2City(hero) || (isAway && isMissedWhenAway(hero)));
  });
  removeFirst(heroes, city.Leader());
  if (city.Leader()) heroes.insert(heroes.begin(), city.Leader());
  return heroes;
}

double CityLeader::daysFor(Hero hero) const { return hero ? getDaysTo(hero, city) : 0; }

std::string CityLeader::why() const { return whyNotAmong(officer, candidates(), "没有可以出任太守的官员。"); }

Price CityLeader::price() const {
  const City left = isLeader2City(officer);
  const Influence faction = city.influence();
  const bool leavesRuler = officer && officer == faction.Counsellor() && officer->Position != city->ID &&
                           officer->Position == faction.Leader()->Position;
  std::string loss;
  if (left && left != city) loss = left.Name() + "将暂无太守";
  else if (leavesRuler) loss = "军师离开君主，议政只得停办";
  else if (const City site = leavesWork(officer, city)) loss = site.Name() + "的工程将无人监造";
  return {.days = toInt(daysFor(officer)), .gain = loss, .outlook = Outlook::poor};
}

std::string CityLeader::apply() const {
  const Id goal = policies.at(policy);
  const double days = daysFor(officer);
  if (city.Leader() != officer) removeCityLeader(officer);
  if (days > 0) {
    setHeroMove2CityLeaderAction(officer, officer->Position, city->ID, days, goal, movesPeople, conscripts);
    return fmt::format("即日启程，{}天后到{}赴任。", days, city.Name());
  }
  appointGovernor(city, officer);
  city.edit().DevelopmentID = goal;
  city.edit().extra.auto_immigrant = movesPeople;
  city.edit().extra.auto_soldier = conscripts;
  return city.Name() + "今后以【" + getCityDevelopment(city) + "】为要务。";
}

std::vector<CityLeader> VacantCities::appointments() const {
  std::vector<CityLeader> all;
  std::vector<Hero> taken;
  for (City city : cities) {
    CityLeader order = CityLeader::asItStands(city);
    const std::vector<Hero> candidates = order.candidates();
    const auto best = std::ranges::find_if(candidates, [&](Hero hero) {
      return !isLeader2City(hero) && !isMissedWhenAway(hero) && !contains(taken, hero);
    });
    if (city.Leader() || best == candidates.end()) continue;
    order.officer = *best;
    taken.push_back(*best);
    all.push_back(order);
  }
  return all;
}

std::string VacantCities::question() const {
  const auto postText = [](const CityLeader& order) { return order.officer.FullName() + "守" + order.city.Name(); };
  return "主公，臣拟以" + listText(appointments(), postText, "，") + "。是否任命？";
}

std::string VacantCities::why() const {
  return refuseIf(appointments().empty(), "没有可以出任太守的官员：或在军中，或在途中，或已守一城。");
}

std::string VacantCities::apply() const {
  const std::vector<CityLeader> all = appointments();
  for (const CityLeader& order : all) CityLeader(order).apply();
  return fmt::format("{}城的太守即日赴任。", all.size());
}

std::string GovernorDismissal::apply() const {
  city.LeaderID({});
  return "";
}

std::vector<Hero> CommanderAppointment::candidates() const { return getCityHero2Offical(city); }

std::string CommanderAppointment::why() const { return whyNotAmong(officer, candidates(), whyNobodyIsIdle(city)); }

std::string CommanderAppointment::apply() const {
  city.LeaderID(officer->ID);
  return "";
}

std::vector<City> CommonPolicy::governed() const {
  return filtered(cities, [](City city) { return bool(city.Leader()); });
}

std::string CommonPolicy::why() const { return refuseIf(governed().empty(), "各城都没有太守。"); }

std::string CommonPolicy::apply() const {
  const std::vector<City> places = governed();
  for (City city : places) {
    CityLeader governor = CityLeader::asItStands(city);
    governor.policy = policy;
    if (movesPeople != asBefore) governor.movesPeople = movesPeople == on;
    if (conscripts != asBefore) governor.conscripts = conscripts == on;
    governor.apply();
  }
  return fmt::format("{}城今后以【{}】为要务。", places.size(), getCityDevelopment(places.front()));
}
