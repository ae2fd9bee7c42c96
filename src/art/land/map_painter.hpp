// The map of the realm, in the manner of a blue-green scroll on silk.
#pragma once
#include <variant>

#include "art/land/cloud_banks.hpp"
#include "art/land/lettering.hpp"
#include "art/land/peaks.hpp"
#include "art/land/woods.hpp"

namespace art {

// Takes seconds to make and some hundred megabytes; then any number of threads may paint with it.
class MapPainter {
 public:
  MapPainter(Geography, const LandUse&);

  // A square of the map, a dot a map point.
  Picture tile(P corner, int side) const;
  // The whole map in flat tints, for the corner of the screen.
  Picture smallMap(int width) const;
  // The whole map, pale and without names: the ground for the colours of the factions.
  Picture realmGround(int width) const;

  const Landscape landscape;

 private:
  void paintCountry(Sheet&) const;

  std::vector<std::variant<Peak, Plant>> standing;  // from north to south, so that the near covers the far
  std::vector<CloudBank> cloudBanks;
  std::vector<Letter> letters;
};

}  // namespace art
