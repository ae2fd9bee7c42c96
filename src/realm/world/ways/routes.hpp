#pragma once
#include "store/records.hpp"

// Routes between cells, points and cities. An empty route means that there is no way, or that it is too far.

struct RouteRequest {
  bool player = true;  // the player's searches look farther than the computer's
  int skip = 1;        // cells dropped from the front: 1 leaves out the cell that the army stands on
};

// Between two cells. An end that cannot be entered is replaced by a cell beside it.
Route findPath(const StoryInfo& story, MoveCell start, MoveCell end, RouteRequest request = {});
// The same between two points of the map.
Route findPath2(const StoryInfo& story, MapPoint from, MapPoint to, RouteRequest request = {});

// Between two cities: their stored way, whole. Where works have changed the land between them it is searched afresh.
// Without a stored way the player's city searches, while the computer's goes from neighbour to neighbour along the
// stored ways, and searches only where those do not lead: to small places, and to those founded during the game.
Route findPath2City(City from, City to, bool player = true);

// From anywhere to a city. Where that is too far for one search, the way leads over the nearest city and by road.
Route findFarPath(MapPoint from, City to);
