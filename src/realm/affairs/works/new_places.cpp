#include "realm/affairs/works/new_places.hpp"

#include <algorithm>
#include <cmath>

#include "base/id_list.hpp"
#include "realm/affairs/governing/founding.hpp"
#include "realm/affairs/governing/owner.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/city/neighbours.hpp"
#include "realm/world/city/value_names.hpp"
#include "realm/world/goods/lines.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/ways/grid.hpp"
#include "realm/world/ways/nearest.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

namespace {

// The keys of a plan that are columns of the new row.
void plannedColumns(Fields& f) {
  using Row = CityRow;
  f("cityid", &Row::ID), f("name", &Row::Name), f("tax", &Row::Tax), f("x", &Row::PositionX), f("y", &Row::PositionY);
  f("lookid", &Row::LookID), f("buildingid", &Row::BuildingID), f("areaid", &Row::AreaID);
  f("levelid", &Row::LevelID), f("cultureid", &Row::CultureID), f("area", &Row::Area), f("people", &Row::People);
  f("normalsoldier", &Row::NormalSoldier), f("armycount", &Row::ArmyCount);
  for (const CityValueName& one : getValueNames()) f(one.name, one.value);
}

// The other keys.
struct Endowment {
  std::string armystyle, boatstyle;  // with commas between them
  std::vector<Id> add_speciality;    // what it makes
  Stock city_speciality;             // what it has
  static void fields(Fields& f) {
    using Self = Endowment;
    F(armystyle), F(boatstyle), F(add_speciality), F(city_speciality);
  }
};

CityRow readPlan(StoryInfo& story, const Json& plan, Id area) {
  static const std::vector<Field> columns = collectFields(plannedColumns);
  CityRow row;
  City(&row).AreaID(area);
  const auto leaveToChance = [&](CityValue value) { row.*value = std::ceil(story.random.range(100, 300)); };
  std::ranges::for_each(cultureValues, leaveToChance);
  std::ranges::for_each(governanceValues, leaveToChance);
  loadFields(columns, plan.text, &row, nullptr);

  if (story.cities.has(row.ID)) row.ID = {};
  if (row.LookID == builtLook::postHouse)
    City(&row).AreaID(getNearestCity(story, City(&row).point(), {Look::mainCity})->AreaID);
  return row;
}

void endow(City place, const Endowment& endowment) {
  place.edit().ArmyStyle = splitIds(endowment.armystyle);
  place.edit().BoatStyle = splitIds(endowment.boatstyle);
  for (Id good : endowment.add_speciality) setNewSpeciality2City(place, good);
  receiveGoods(place, endowment.city_speciality);
}

void openGround(StoryInfo& story, MapPoint point) {
  if (getBlockNumber(story, point) == terrain::blocked)
    changeMapMatrix(story, getMoveIndex(story, point), terrain::land);
}

}  // namespace

City foundPlace(StoryInfo& story, const Json& plan, Id owner, Id area) {
  const City place = addCity(story, readPlan(story, plan, area));
  endow(place, decode<Endowment>(plan));
  setInfluence(place, owner);
  // The plan was read past the caps, which depend on the look and the owner.
  place.People(place->People);
  place.ArmyCount(place->ArmyCount);
  if (isOnMap(place)) openGround(story, place.point());
  findNeighbours(place);
  return place;
}
