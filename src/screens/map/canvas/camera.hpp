#pragma once
// Which part of the map is on the screen. Three units meet here: map points; design units, in which the screen is always
// 2048 wide and a point at zoom 1 is one long; and the dots of the screen.
#include "stage/geometry.hpp"
#include "store/map_point.hpp"

class Camera {
 public:
  static constexpr double MIN_SCALE = 0.5, MAX_SCALE = 2;

  Camera(double mapWidth, double mapHeight) : mapWidth_(mapWidth), mapHeight_(mapHeight) {}

  void resize(double dotsWide, double dotsHigh, double dotsAUnit);
  // As near to the middle of the screen as the map's edges allow.
  void look(MapPoint point);
  void pan(double dotsRight, double dotsDown);
  // Held within its bounds; the middle of the screen stays where it is. The picture follows through `approach`.
  void setZoom(double zoom);
  // Brings the scale that is shown nearer to the one that is wanted; 1: all the way.
  void approach(double share);

  double zoom() const { return zoom_; }
  double dotsAUnit() const { return dotsAUnit_; }
  // Dots a map point for this zoom: whole eighths, in which tiles can be unpacked without being scaled.
  double scale() const;
  double shownScale() const { return shownScale_; }
  MapPoint centre() const { return centre_; }
  // What is on the screen now, and what will be once the zoom has settled, in map points.
  stage::Box seen() const { return around(shownScale_); }
  stage::Box toBeSeen() const { return around(scale()); }

 private:
  stage::Box around(double scale) const;

  double mapWidth_, mapHeight_;
  double dotsWide_ = 0, dotsHigh_ = 0, dotsAUnit_ = 1;
  double zoom_ = 1, shownScale_ = 1;
  MapPoint centre_;
};

// The zoom that a game begins with, in a window that takes this share of the screen; 0: the full screen.
double originalZoom(double windowMode);
