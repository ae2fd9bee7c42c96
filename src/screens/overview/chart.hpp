#pragma once
// The political map of the whole realm, over the whole screen: dragged, zoomed, and seen in layers. It is drawn in tiles
// that are kept for the zoom in use, so that dragging only copies them.
#include <bitset>
#include <map>

#include "screens/overview/chart_marks.hpp"

class RealmChart : public stage::Piece {
 public:
  // Stays blank in a scenario without a realm map.
  explicit RealmChart(const StoryInfo& story);

  std::function<void(City)> cityTapped, cityPointed;  // the latter also with none
  std::function<void(Army)> armyTapped;

  void resize(double width, double height);
  bool shows(ChartLayer layer) const { return layers_[static_cast<std::size_t>(layer)]; }
  void toggle(ChartLayer layer);
  // Its lands blink, and its armies are those of the army layer.
  void choose(Influence faction);
  // As much of the realm as the screen can be filled with; it cannot be zoomed meanwhile.
  bool isFull() const { return isFull_; }
  void setFull(bool isFull);

  void paint(stage::Painter& painter, const stage::View& view) override;

 private:
  void begin();
  void listen();
  void wash();
  void mark();
  void frame();
  void repaint();

  double zoom() const;         // 1: the picture's own size
  double unitsAPoint() const;  // at that zoom
  art::P pointAt(double pixelX, double pixelY) const;
  City cityAt(art::P point) const;
  void lookAt(art::P middle);
  void zoomAround(const stage::Event& at, double zoom);
  art::P homeOf(Influence faction) const;
  stage::Surface newTile();
  stage::Surface paintTile(art::P corner, double dotsAPoint);

  const StoryInfo& story_;
  std::shared_ptr<const RealmPicture> picture_;
  std::bitset<chartLayerCount> layers_;
  Influence chosen_;
  bool isFull_ = false, isLit_ = false;
  double zoom_ = 1;
  art::P corner_;  // the map point at its upper left
  std::optional<art::P> grabbed_;

  ChartSheet land_, lit_;
  std::vector<ChartRoad> roads_;
  std::map<std::tuple<int, int, bool>, stage::Surface> tiles_;  // column, row, lit
  double tilesFor_ = 0;                                         // dots a map point
  stage::Surface strip_;
  int tilesMade_ = 0;
  ChartMarks& marks_;
};
