#pragma once
// The painted land: its tiles, and what stands in for one that has not come yet.
#include "art/map/season.hpp"
#include "base/calendar.hpp"
#include "screens/map/canvas/map_layer.hpp"

struct Land {
  int columns = 0, rows = 0, tileWidth = 0, tileHeight = 0;  // a tile's size in map points
  std::vector<std::string> tiles;                            // their files, row after row
  std::string inSmall;                                       // the file of the whole land in one picture

  double width() const { return 1. * columns * tileWidth; }
  double height() const { return 1. * rows * tileHeight; }
};

// What the year does so far down the map: the south knows neither snow nor autumn.
art::map::Season seasonAt(const Land& land, double y, Date date);

// Every tile, for a scale of whole eighths. The land must outlive them.
std::vector<MapLayer::Item> tilesOf(const Land& land, double scale, art::map::Season season);
// Makes the sprites for those.
MapLayer::MakeSprite tileSprites(const Land& land, Album& album);
