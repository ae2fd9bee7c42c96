// Everything that the map's painter knows of a point. Nature is fitted to the move grid and gives way to people:
// mountains stand where armies cannot go, and nothing stands on a river, a road or a town.
#pragma once
#include "art/land/terrain.hpp"

namespace art {

struct Settlement {
  enum Kind { city, pass, town, site };  // a site has no fields about it
  P at;
  Kind kind = town;
  bool isPasture = false;  // nor has a camp of herdsmen
};

struct Rapids {
  Path line;
  double halfWidth = 0;
};

// What the game makes of the land.
struct LandUse {
  std::vector<Settlement> settlements;
  std::vector<Path> roads, footpaths;  // from corner to corner of the move cells
  std::vector<P> ponds;
  std::vector<Rapids> rapids;
  // One sample a move cell, 1 or 0: where no army goes, and those cells of it that must read as a wall of mountains.
  Field closed, walls;
};

class Landscape {
 public:
  Landscape(Geography, const LandUse&);

  // 0 on the plain, about 1 in the heart of a great range.
  double mountains(P point) const;
  // On firm ground, at least `margin` from sea and lake.
  bool isDry(P point, double margin) const;
  double distanceToSettlement(P point) const { return settled.at(point); }

  Geography geography;  // its rivers are joined to those they flow into
  std::vector<Rapids> rapids;
  std::vector<Path> roads, footpaths;  // as they are drawn

  Field inland, inLake, inMarsh;  // the distance from the shore, below 0 on its other side
  Field height, ridges, wetness;
  Field room;       // the distance to whatever must stay free
  Field riverBank;  // the distance to running water
  Field farmland;   // the distance to a city; a town counts as a city farther off

 private:
  void fitMountains(const Terrain&, const LandUse&);
  void makeRoom(const LandUse&);

  Field roughness, settled;
};

}  // namespace art
