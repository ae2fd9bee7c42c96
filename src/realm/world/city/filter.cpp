#include "realm/world/city/filter.hpp"

#include "base/lists.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/city/troop_kinds.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/story.hpp"

namespace {

using Filter = CityFilter;

Filter::Owner ownerOf(City city) {
  if (isCity2Player(city)) return Filter::Owner::player;
  return isCity2Influence(city) ? Filter::Owner::otherFaction : Filter::Owner::nobody;
}

bool passesKind(City city, const Filter& filter) {
  return ownerOf(city) == filter.own && (!filter.city_event || city->EventID == filter.city_event) &&
         (!filter.city_look || city->LookID == filter.city_look) &&
         (!filter.city_level || city->LevelID == filter.city_level) &&
         (!filter.city_armystyle || contains(getArmyStyle(city), filter.city_armystyle));
}

bool passesWealth(City city, const Filter& filter) {
  const auto isSo = [&](Filter::Finance finance) {
    return (finance == Filter::Finance::lender ? city->extra.debit_coin : city->extra.credit_coin) > 0;
  };
  return city->People >= filter.city_people && city->extra.money >= filter.city_money &&
         (filter.finance.empty() || std::ranges::any_of(filter.finance, isSo)) &&
         (!filter.speciality_store || getCitySpeciality(city).count(filter.speciality_store) > 0) &&
         (!filter.speciality_produce || contains(city->extra.city_speciality, filter.speciality_produce));
}

bool passesGovernment(City city, const Filter& filter) {
  const Filter::Governor governor = city.Leader() ? Filter::Governor::present : Filter::Governor::absent;
  return city.DealValue() >= filter.deal_value && countOfficials(city).idle >= filter.no_action &&
         (filter.leader.empty() || contains(filter.leader, governor));
}

}  // namespace

std::vector<City> getCityFilter(const std::vector<City>& cities, const CityFilter& filter) {
  return filtered(cities, [&](City city) {
    return city && passesKind(city, filter) && passesWealth(city, filter) && passesGovernment(city, filter);
  });
}
