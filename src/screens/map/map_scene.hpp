#pragma once
// The realm as the map shows it: all layers in their order, read from the story.
#include "base/steps.hpp"
#include "screens/map/battle/battle_show.hpp"
#include "screens/map/canvas/gestures.hpp"
#include "screens/map/markers/army_markers.hpp"
#include "screens/map/markers/city_markers.hpp"
#include "screens/map/markers/route_marks.hpp"
#include "screens/map/markers/scenery.hpp"

// Something that stands on the map and can be tapped.
struct MapItem {
  enum Type { city, army, fleet } type = city;
  Id id;  // of a fleet: its voyage
  std::string name;
  friend bool operator==(const MapItem&, const MapItem&) = default;
};

// How many times as fast as usual.
struct Pace {
  double marches = 1, fights = 1;
};

class MapScene : public stage::Node {
 public:
  explicit MapScene(StoryInfo& story);

  // Shows the story and the settings as they are now. Each step is the work of a frame; the story must wait for the last.
  Steps refresh();
  // Before the first day of a turn.
  void beginTurn() { battles_.fronts().forgetLosses(); }
  // Plays what a day has brought: all march at once, then all fight. Only what is seen takes time; gives that time in
  // ms. The story has moved on by then, so a refresh is due.
  double playDay(std::span<const MapEvent> events, Pace pace);
  // A single blow between the turns; the fronts stay as they are.
  double playBlow(const MapEvent& blow);
  // All that lies under a map point: places, then armies, then fleets, each kind by name.
  std::vector<MapItem> itemsAt(MapPoint point) const;

  // A ring around what the player has chosen, with the route of his own army; a fainter one under his pointer.
  void choose(std::optional<MapItem> item);
  void hover(std::optional<MapItem> item);
  // Rings around all of these, instead of those before.
  void light(std::vector<MapItem> items);
  // A ring that fades. An army's is where it is drawn, which may be aside of its point.
  void flash(MapPoint point);
  void flash(Army army);
  void dim(bool on);

  MapView& view() { return view_; }
  Gestures& gestures() { return gestures_; }
  ArmyMarkers& armies() { return armies_; }
  CityMarkers& cities() { return cities_; }
  RouteMarks& route() { return route_; }

 private:
  Steps layOut();
  void frame();
  void flashRing(MapPoint feet);
  void arrangeArmies();
  bool clearNames();  // true: they are to be laid out anew
  void placeRing(Sprite& ring, const std::optional<MapItem>& item);

  StoryInfo& story_;
  MapView& view_;
  Gestures& gestures_;
  // From the bottom.
  Landmarks landmarks_;
  Fog fog_;
  Battleground battleground_;
  stage::Node &dimming_, &rings_;
  RouteMarks chosenRoute_;
  CityMarkers cities_;
  ArmyMarkers armies_;
  BattleShow battles_;
  RouteMarks route_;

  std::optional<Steps> layingOut_;
  Sprite &chosenRing_, &hoverRing_;
  std::optional<MapItem> chosen_, hovered_;
  std::vector<MapItem> lit_;
  std::vector<std::shared_ptr<Sprite>> litRings_;
};
