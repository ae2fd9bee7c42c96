#pragma once
// The places on the map, but for those under fog: their pictures, fires over those in trouble, their flags and name plates.
#include "art/map/labels.hpp"
#include "screens/map/canvas/map_view.hpp"
#include "toolkit/pictures/looks.hpp"

class CityMarkers {
 public:
  // Adds its layers to the view.
  explicit CityMarkers(MapView& view);

  // From the next layout on, flags and plates keep out of these boxes of map points where they can. False: they are the
  // same boxes as before.
  bool giveWayTo(std::vector<stage::Box> boxes);
  // Reads all places anew. It costs little when nothing that is shown has changed. In a hurry, between the days of a
  // turn, plates that only say something else stay where they are.
  void refresh(const StoryInfo& story, bool inAHurry);
  // Lays everything out for the view's present scale. Flags and plates find room on the whole map at once: dragging
  // moves none of them, and none jumps because another comes into view.
  void layOut();

  // The places whose picture, flag or plate lies under a map point.
  std::vector<Id> at(MapPoint point) const;
  // Where the picture of a place stands, in map points; empty for one that has none.
  stage::Box areaOf(Id city) const;

  // What its plate and its flag say now; and something else, until the next refresh.
  art::map::Plate shownPlateOf(Id city) const;
  void setPlate(Id city, art::map::Plate plate);

 private:
  struct Place {
    Id id;
    std::string name;
    MapPoint point;
    const art::map::Place* picture;
    art::map::Plate plate;
    art::map::Season season;
    bool burning;
    friend bool operator==(const Place&, const Place&) = default;
  };
  const Place* find(Id city) const;
  bool keepsItsLayout(const Place& before, const Place& now) const;
  static double sizeOf(const Place& place, double things);  // dots a unit of its drawing

  MapView& view_;
  MapLayer &pictures_, &fires_, &flags_, &plates_;
  std::vector<Place> places_;  // the items of the layers refer to these
  std::unordered_map<Id, size_t> indexOf_;
  std::vector<stage::Box> taken_;
  art::map::Labels labels_;
  double arrangedScale_ = 0;
  bool arranged_ = false;
};
