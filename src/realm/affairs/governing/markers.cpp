#include "realm/affairs/governing/markers.hpp"

#include "realm/world/city/place.hpp"

namespace {

void clear(City city, std::initializer_list<Mark CityExtra::*> markers) {
  for (Mark CityExtra::*marker : markers) city.edit().extra.*marker = 0;
}

}  // namespace

void clearRoundMarkers(City city) {
  clear(city, {&CityExtra::food_business, &CityExtra::recruit_soldier, &CityExtra::city_construction,
               &CityExtra::business_affair, &CityExtra::reinforce_gate, &CityExtra::call_people,
               &CityExtra::support_near, &CityExtra::skill_S4_N117, &CityExtra::skill_S7_N117,
               &CityExtra::reconstruction_N113, &CityExtra::skill_S2_N118, &CityExtra::skill_S12_N118});
  if (isEngineeringDone(city)) city.edit().extra.engineering_manager = {};
}

void clearMonthMarkers(City city) {
  clear(city, {&CityExtra::recover_soldier_N112, &CityExtra::resupply_soldier_N112, &CityExtra::search_item_N114});
  city.edit().extra.attached_action.fill(0);
}

void clearSeasonMarkers(City city) { clear(city, {&CityExtra::make_speciality}); }

void clearYearMarkers(City city) { clear(city, {&CityExtra::modify_tax, &CityExtra::make_coin}); }

void clearTradingExport(City port) {
  if (!port.isMatchCityLook(Look::tradeShipPort)) return;
  port.edit().extra.trading_export.clear();
  port.edit().extra.trading_export_done = 0;
}
