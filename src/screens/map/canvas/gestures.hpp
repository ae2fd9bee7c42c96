#pragma once
// How the player moves over the map: dragging, wheel, pinch, keys and the edges of the screen.
#include "screens/map/canvas/map_view.hpp"

class Gestures : public stage::Node {
 public:
  // The veil of an open window keeps all of this from the map.
  explicit Gestures(MapView& view);

  // The bars lie along the edges: over them the map scrolls when the pointer is pushed right against the edge.
  void reachUnder(stage::Node& bars);
  // Arrows and W, A, S, D scroll; plus and minus zoom. False for any other key.
  bool key(const std::string& name);
  // Ends whatever still moves the view by itself.
  void stop();
  bool isDragging() const { return grip_.has_value(); }

 private:
  struct Way {  // dots
    double x = 0, y = 0;
  };
  void press(const stage::Event& event);
  void drag(const stage::Event& event);
  void release();
  void frame();
  void scrollAtEdge(double passed);

  MapView& view_;
  std::optional<Way> grip_;  // where the pointer holds the map
  Way dragged_;              // since the last frame
  Way speed_;                // of the drag, a ms
  Way ahead_;                // what is left of a throw or of the keys' steps
  double easing_ = 1;        // ms in which two thirds of that are done
  double lastFrame_ = 0, atEdgeFor_ = 0;
  bool overMap_ = false, overBars_ = false;
  bool cameOverMap_ = false;  // the pointer has been well inside the map, and has not left it since
};
