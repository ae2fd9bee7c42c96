#pragma once
// A route on the map: a dot a cell, a flag at its end, and the army's reach around that.
#include "screens/map/canvas/map_view.hpp"
#include "store/records.hpp"

class RouteMarks {
 public:
  // Adds its floor to the view.
  RouteMarks(MapView& view, const StoryInfo& story) : view_(view), story_(story), floor_(view.addFloor()) {}

  // `passed`: the cells walked already, drawn in gold. `range`: of the ring around the end; 0: none.
  void show(Route route, Route passed = {}, double range = 0);
  void clear() { show({}); }
  // Draws the same again for the view's present scale.
  void layOut();

  const Route& route() const { return route_; }
  // What stands on the last cell, for a caller to decorate; nullptr without a route.
  stage::Node* end() const { return end_; }
  MapPoint endPoint() const;
  bool isFlagAt(MapPoint point) const;

 private:
  MapPoint middleOf(MoveCell cell) const;
  void put(MapPoint point, Artwork artwork);

  MapView& view_;
  const StoryInfo& story_;
  stage::Node& floor_;
  Route route_, passed_;
  stage::Node* end_ = nullptr;
  stage::Box flag_;
};
