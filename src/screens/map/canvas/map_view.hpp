#pragma once
// The map as a picture: the land, layers on it, and the part of it that is seen. It knows nothing of the game.
#include "screens/map/canvas/camera.hpp"
#include "screens/map/canvas/land.hpp"

class MapView : public stage::Node {
 public:
  explicit MapView(Land land);

  // Both lie above all that was added before, and have map points for their units. A floor is for what moves.
  MapLayer& addLayer();
  stage::Node& addFloor();
  Album& album() { return pictures_; }

  const Land& land() const { return land_; }
  const Camera& camera() const { return camera_; }
  // How much larger than drawn names and flags are: they hardly follow the zoom, or nobody could read them.
  double letterScale() const;
  MapPoint pointAt(double stageX, double stageY) const;
  // The part of the map whose pictures are kept ready.
  const stage::Box& near() const { return near_; }
  // Whether something that stands there would reach on to the screen.
  bool shows(MapPoint point) const;
  // Whether every picture near the view has come.
  bool whole() const { return whole_; }

  void look(MapPoint point);
  void pan(double dotsRight, double dotsDown);
  void setZoom(double zoom, bool atOnce = false);
  // Leaves turn, and snow covers the north.
  void setSeason(art::map::Season season);
  // Other pictures for the same land.
  void setTiles(std::vector<std::string> files);

  std::function<void()> rescaled;  // all artworks are to be made anew
  std::function<void()> moved;

  stage::Box own() const override;  // the whole stage: it takes every tap that nothing above it takes

 private:
  void repaintLand();
  void fit();
  void frame();
  void update();
  void follow();

  Land land_;
  Camera camera_;
  Album tilePictures_, pictures_;
  stage::Node& world_;
  std::vector<MapLayer*> layers_;
  stage::Box followed_;  // the view for which the layers were last told what is near
  stage::Box near_;
  double paintedScale_ = 0, paintedLetters_ = 0, lastFrame_ = 0;
  bool whole_ = false;
  art::map::Season season_ = art::map::Season::summer;
};
