#pragma once
// What moves on the map and is not under fog: the armies in the field, and the fleets of the trade lines.
#include "screens/map/canvas/map_view.hpp"
#include "toolkit/pictures/looks.hpp"

struct MapEvent;
class Marcher;

class ArmyMarkers {
 public:
  // Adds its floors to the view.
  ArmyMarkers(MapView& view, const StoryInfo& story);

  // Reads armies and fleets anew: all stand where the story has them.
  void refresh();
  // Dresses them for the view's present scale.
  void layOut();
  // The player's choice among six ways in which the bodies of a host stand.
  void setFormation(int formation);
  // Those who would hide each other, or one of these boxes of map points, step aside. It holds for where they are going.
  void makeRoom(const std::vector<stage::Box>& taken);

  // Whether one who is in view has still a way to go aside.
  bool areSeenToShift() const;

  // Whether any of that march would be seen.
  bool sees(const MapEvent& march) const;
  // Lets its marker go along the way in that many ms.
  void play(const MapEvent& march, double length);

  // The marker of an army or a voyage; null when it has none.
  Marcher* find(Id id) const;
  // The armies, and the voyages, whose marker lies under a map point.
  std::vector<Id> armiesAt(MapPoint point) const { return at(point, false); }
  std::vector<Id> fleetsAt(MapPoint point) const { return at(point, true); }
  // Where its figures stand, in map points; empty when it has no marker.
  stage::Box areaOf(Id id) const;
  // All that the markers hide: figures, banners and plates, in map points.
  std::vector<stage::Box> covered() const;

 private:
  std::vector<Id> at(MapPoint point, bool fleets) const;

  MapView& view_;
  const StoryInfo& story_;
  stage::Node &floor_, &plates_;
  std::vector<std::shared_ptr<Marcher>> markers_;  // the oldest army first
  std::unordered_map<Id, std::shared_ptr<Marcher>> byId_;
  int formation_ = 0;
};
