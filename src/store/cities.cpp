#include "store/cities.hpp"

#include "base/lists.hpp"

std::vector<City> getAllCity(const StoryInfo& story, Look group) { return story.groupCities.of(group); }

std::vector<City> getAllCity2Attached(const StoryInfo& story, Look group, Id city) {
  if (!city) return getAllCity(story, group);
  return filtered(story.attachedCities.view(city), [&](City place) { return place.isMatchCityLook(group); });
}

std::vector<const Area2Row*> getAllCityArea2Area(const StoryInfo& story, Id area) {
  return story.reference.area2.where([&](const Area2Row& row) { return area && row.AreaID == area; });
}

double getDays4Citys(City from, City to) {
  constexpr double pointsPerDay = 500;
  return from && to ? std::ceil(distance(from.point(), to.point()) / pointsPerDay) : 0;
}

const EngineeringRow* getCityEngineering2City(const StoryInfo& story, Id city) {
  for (const EngineeringRow& work : story.reference.city_engineering)
    if (work.CityID == city) return &work;
  return nullptr;
}

// An event lists its seasons and scenes each with a comma behind it; one that lists none fits all.
static bool allows(const std::string& list, std::string_view entry) {
  return list.empty() || list.find(std::string(entry) + ",") != list.npos;
}

std::vector<const InsideEventRow*> getEventCityInside(const StoryInfo& story, Id city, std::string_view scene) {
  const std::string season = std::to_string(story.date().season());
  return story.reference.events_inside.where([&](const InsideEventRow& event) {
    return event.BeginRound <= story.round() && story.round() <= event.EndRound &&
           (!event.Position || event.Position == city) && allows(event.Season, season) && allows(event.Scene, scene);
  });
}

void changeMap(StoryInfo& story, int tile, std::string picture) {
  const auto tiles = story.map.editAll();
  if (const auto found = std::ranges::find(tiles, tile, &MapRow::ID); found != tiles.end())
    found->MapPath = std::move(picture);
}

City getRandomMainCity(StoryInfo& story) { return story.random.pick(getAllCity(story, Look::mainCity)); }
