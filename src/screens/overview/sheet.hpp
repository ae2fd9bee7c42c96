#pragma once
// The pictures of the whole realm from which the chart is cut. Workers paint them.
#include <unordered_map>

#include "store/map_point.hpp"
#include "toolkit/realm_map/realm_picture.hpp"

struct ChartRoad {
  std::vector<MapPoint> bends;
};

// What a sheet shows: copies, for it is read by a worker.
struct SheetDesign {
  using Dyes = std::unordered_map<std::string, art::RealmMap::Dye>;  // by city
  bool hasLand = true;                                               // else the one coat lies on clear ground
  std::vector<Dyes> coats;
  std::vector<ChartRoad> roads;
};

class ChartSheet {
 public:
  // It comes first roughly, so that something is seen at once. The old one stays until then.
  void order(SheetDesign design);
  void clear() { *this = {}; }
  // Call it every frame. True: it looks different now.
  bool arrive(stage::Painter& painter, const std::shared_ptr<const RealmPicture>& picture);
  cairo_surface_t* surface() const { return surface_.get(); }  // null while there is none

 private:
  std::shared_ptr<const SheetDesign> design_;
  std::vector<int> widthsToCome_;
  std::shared_ptr<stage::Surface> coming_;  // a worker's until the painter knows `key_`
  std::string key_;
  stage::Surface surface_;
};
