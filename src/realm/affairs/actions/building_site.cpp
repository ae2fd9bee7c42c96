#include "realm/affairs/actions/building_site.hpp"

#include "realm/world/army/codes.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/city/level.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

void BuildingOrder::fields(Fields& f) {
  using Self = BuildingOrder;
  F(army, "army"), F(look_id), F(city_name), F(days);
}

void abandonSite(Army team) {
  if (team->ArmyType == armyType::buildingSite) team.edit().ArmyType = armyType::builders;
}

Army findBuilders(Action action) {
  const Army team = action.story().armies[action->army];
  if (team.influence() && team->extra.building_type) return team;
  abandonSite(team);
  return {};
}

CityRow makeNewPlace(Army team, std::string name) {
  CityRow place;
  place.Name = std::move(name);
  City(&place).InfluenceID(team->InfluenceID);
  City(&place).LookID(team->extra.building_type);
  place.LevelID = cityLevel::first;
  place.EventID = cityEvent::calm;
  place.PositionX = team->ArmyX;
  place.PositionY = team->ArmyY;
  place.Tax = 10;
  place.FoodPrice = team.influence()->FoodPrice;
  for (CityValue value : governanceValues) place.*value = 80;
  place.ShengYu = 101;
  return place;
}

void bringCulture(CityRow& place, Army team) {
  const City home = team.story().cities[team->FromCity];
  if (!home) return;
  for (CityValue value : cultureValues) {
    const double share = team.story().random.range(0.3, 0.7);
    place.*value = std::ceil((*home).*value * share);
  }
}
