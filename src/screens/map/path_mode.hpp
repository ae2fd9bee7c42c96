#pragma once
// The dimmed map, on which the player picks a target or a route, or only looks at one.
#include "screens/map/map_scene.hpp"
#include "toolkit/global/path_request.hpp"

class PathMode : public stage::Node {
 public:
  PathMode(MapScene& scene, StoryInfo& story) : scene_(scene), story_(story) {}

  void pick(PathRequest request);
  // Ignored while a route is being shown.
  void display(const Route& route, const Route& passed);
  void leave();
  void tap(MapPoint point);

 private:
  void enter(const std::string& hint);
  bool allows(PathTarget kind) const;
  std::vector<MapItem> targetsAt(MapPoint point) const;
  bool isGoal(const MapItem& item) const;
  void drawRoute(MapPoint to);
  void tapFlag(MapPoint point);
  void askAbout(const MapItem& item, const Route& path);
  void select(const std::vector<MapItem>& items, std::function<void(const MapItem&)> selected);
  void finish(const std::optional<PathChoice>& choice);

  MapScene& scene_;
  StoryInfo& story_;
  PathRequest request_;
  bool isShowPath_ = false;
};
