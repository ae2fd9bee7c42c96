#pragma once
// What lies on the map and takes no taps: the landmarks, and the fog over them and the land.
#include "realm/affairs/map/landmarks.hpp"
#include "screens/map/canvas/map_view.hpp"

class Landmarks {
 public:
  // Adds its layer to the view.
  explicit Landmarks(MapView& view) : view_(view), layer_(view.addLayer()) {}
  void refresh(const StoryInfo& story, bool fullView);
  void layOut();

 private:
  MapView& view_;
  MapLayer& layer_;
  std::vector<Landmark> landmarks_;
  Date date_;
};

// A thin veil: the land stays painted under it. What stands there has no marker.
class Fog {
 public:
  // Adds its layer to the view.
  explicit Fog(MapView& view) : view_(view), layer_(view.addLayer()), fading_(view.addFloor()) {}
  // Clouds over tiles that are hidden no longer fade away.
  void refresh(const StoryInfo& story);
  void layOut();

 private:
  MapLayer::Item cloudOver(int tile) const;
  unsigned clearAround(int column, int row) const;  // as art::map::Mist has it
  void fade(int tile);

  MapView& view_;
  MapLayer& layer_;
  stage::Node& fading_;
  std::vector<bool> hidden_;
};
