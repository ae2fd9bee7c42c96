#pragma once
#include <array>
#include <optional>
#include <span>

#include "store/records.hpp"

// Which places lie near a point, and whether an army has come close to one.

// Whether the place has a point of its own; most facilities of a city have none.
bool isOnMap(City city);

// Which places count; what is left out admits all.
struct CityChoice {
  std::optional<Look> lookGroup{};
  Id faction{}, except{};
};
struct CityDistance {
  double distance = 0;
  City city;
};

// The chosen places that stand on the map by themselves (no facilities of a city), nearest first.
std::vector<CityDistance> getNearestCityFromPosition(const StoryInfo& story, MapPoint point, CityChoice choice = {});
// The first of them, or the first that `accept` takes, without sorting; none when there is none.
City getNearestCity(const StoryInfo& story, MapPoint point, CityChoice choice = {}, bool (*accept)(City) = nullptr);

// A place with its point beside it: whoever looks for what is near need not go to the others for theirs.
struct PlacedCity {
  MapPoint point;
  City city;
};

// All places of the tile under the point and of those of the eight around it that come within reach, tile by tile, each
// from north to south. Other tiles are empty.
// Use the lists at once: they are made anew when a place is founded or removed. Whoever moves one calls refreshMatrix.
using TilesAround = std::array<std::span<const PlacedCity>, 9>;
TilesAround getCitiesOfTilesAround(const StoryInfo& story, MapPoint point, double reach);

// Whether such a way leads up to the city or past it, and not only away from it. Without a way: whether one stands there.
bool leadsTo(City city, MapPoint from, std::span<const MoveCell> way);
// Whether the army stands within reach of the city; whether it does, or one of its next steps leads there. Whom his way
// leads away from it can go.
bool isHitAction(City city, Army army);
bool isHitAction2(City city, Army army);
