#include "realm/affairs/governing/ancestral_halls.hpp"

#include "base/lists.hpp"
#include "realm/affairs/governing/founding.hpp"
#include "realm/affairs/governing/plots.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/transfer.hpp"
#include "store/story.hpp"

std::vector<City> getAncestralHalls(City city) { return getAttachedCity(city, Look::ancestralHall); }

std::vector<City> getAncestralHall2Family(City city, const std::string& familyName) {
  return filtered(getAncestralHalls(city),
                  [&](City hall) { return lookOf(hall).Content.condition.familyname == familyName; });
}

std::vector<Id> getLookID2AncestralHall2(const StoryInfo& story, const std::string& familyName,
                                         const std::vector<int>& kinds) {
  std::vector<Id> looks;
  for (const CityLookRow& look : story.reference.city_look) {
    const LookCondition& condition = look.Content.condition;
    if (contains(kinds, condition.type) && !familyName.empty() && condition.familyname == familyName)
      looks.push_back(look.ID);
  }
  return looks;
}

void setAncestralHall(City city, Id lookID, Hero founder) {
  StoryInfo& story = city.story();
  const CityLookRow* look = story.reference.city_look.find(lookID);
  if (!look) return;

  CityRow hall;
  hall.Name = city.Name() + look->Level;
  City(&hall).LookID(lookID);
  City(&hall).BuildingID(city->ID);
  hall.PositionX = hall.PositionY = -1;
  City(&hall).InfluenceID(city->InfluenceID);
  City(&hall).AreaID(city->AreaID);
  hall.LevelID = city->LevelID;
  hall.CultureID = city->CultureID;
  hall.extra.builder = founder->ID;

  const City built = addCity(story, std::move(hall));
  inheritFromParent(built, city);
  const auto& effect = look->Content.effect;
  if (effect.area) built.edit().Area = *effect.area;
  if (effect.worker) built.People(*effect.worker);
}

void refreshMoney2AncestralHall(City hall) {
  constexpr double enough = 1000000;  // beyond that, interest would make more money than the realm has
  if (hall.isMatchCityLook(Look::ancestralHall) && hall->extra.money < enough)
    hall.edit().extra.money += std::ceil(hall->extra.money / 5);
}

void getMoneyContribution2AncestralHalls(City city) {
  constexpr double nearlyEmpty = 10000;
  if (city->extra.money >= nearlyEmpty) return;
  for (City hall : getAncestralHalls(city))
    transfer(hall.edit().extra.money, city.edit().extra.money, roundHalfUp(hall->extra.money / 2));
}
