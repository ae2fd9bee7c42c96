#pragma once
// The painted land: its tiles, and what stands in for one that has not come yet.
#include "screens/map/canvas/map_layer.hpp"

struct Land {
  int columns = 0, rows = 0, tileWidth = 0, tileHeight = 0;  // a tile's size in map points
  std::vector<std::string> tiles;                            // their files, row after row
  std::string inSmall;                                       // the file of the whole land in one picture

  double width() const { return 1. * columns * tileWidth; }
  double height() const { return 1. * rows * tileHeight; }
};

// How deep a winter's snow lies so far down the map: 1 in the north, 0 in the south.
double snowAt(const Land& land, double y);
inline bool snowsOnRoofs(const Land& land, double y) { return snowAt(land, y) > .5; }

// Every tile, for a scale of whole eighths. The land must outlive them.
std::vector<MapLayer::Item> tilesOf(const Land& land, double scale, bool winter);
// Makes the sprites for those.
MapLayer::MakeSprite tileSprites(const Land& land, Album& album);
