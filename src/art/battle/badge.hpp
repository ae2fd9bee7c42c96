// The badges of armies: a cast plaque on a silk cord, with one of the icons' shapes for its device.
// A line of badges/badges.txt is an icon's recipe, with the badge's ID and name for group and name. Among its details,
// "lobes:8" shapes the rim (0 is round) and "on:azure" colours the enamel.
#pragma once
#include "art/icons/icon.hpp"

namespace art::battle {

struct Badge {
  icons::Recipe device;
  Colour enamel = kDarkRed;
  int lobes = 0;
};
Badge readBadge(const Row&);
Picture paint(const Badge&);

}  // namespace art::battle
