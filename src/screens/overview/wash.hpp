#pragma once
// A coat of colour over all districts of the realm map. Workers paint it, first roughly, so that something is seen at once.
#include <unordered_map>

#include "screens/factions/realm_picture.hpp"

class Wash {
 public:
  using Dyes = std::unordered_map<std::string, art::RealmMap::Dye>;  // by city

  /// The old coat goes at once. Without dyes there is no new one.
  void order(Dyes dyes);
  /// Call it every frame. True: it looks different now.
  bool arrive(stage::Painter& painter, const std::shared_ptr<const RealmPicture>& picture);
  cairo_surface_t* surface() const { return surface_.get(); }  // of the whole map; null while there is none

 private:
  std::shared_ptr<const Dyes> dyes_;
  std::vector<int> widthsToCome_;
  std::shared_ptr<stage::Surface> coming_;  // a worker's until the painter knows `key_`
  std::string key_;
  stage::Surface surface_;
};
