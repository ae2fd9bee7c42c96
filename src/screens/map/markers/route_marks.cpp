/*
 * Draws a route as sprites on a floor of its own. show keeps the route and makes a bare node on
 * its last cell, to which the reach and a caller's decorations are attached; layOut then rebuilds
 * the dots and the flag for the present scale and notes the ground on which the flag can be
 * tapped.
 */
#include "screens/map/markers/route_marks.hpp"

#include "realm/world/ways/grid.hpp"
#include "stage/painter.hpp"
#include "toolkit/pictures/artworks.hpp"

namespace {

// The ground that an army strikes from where it stands, seen at a slant.
class Reach : public stage::Node {
 public:
  explicit Reach(double radius) : radius_(radius) {}
  stage::Box own() const override { return {-radius_, -radius_ * flatness, 2 * radius_, 2 * radius_ * flatness}; }
  void paint(stage::Painter& painter, const stage::View& view) override {
    const auto oval = [this](cairo_t* pen) {
      cairo_scale(pen, 1, flatness);
      cairo_arc(pen, 0, 0, radius_, 0, 2 * M_PI);
    };
    painter.shape(oval, 0xFF0000, 0, view.faded(.2));
    // Divided by the view's scale, the line stays equally thick at any zoom.
    painter.shape(oval, 0xF08468, 2 / view.scaleX, view.faded(.8));
  }

 private:
  static constexpr double flatness = .66;
  double radius_;
};

}  // namespace

void RouteMarks::show(Route route, Route passed, double range) {
  route_ = std::move(route);
  passed_ = std::move(passed);
  floor_.removeAll();
  end_ = route_.empty() ? nullptr : &floor_.add(std::make_shared<stage::Node>(), endPoint().x, endPoint().y);
  if (end_ && range > 0) end_->make<Reach>(range);
  layOut();
}

void RouteMarks::layOut() {
  // The list is copied because remove changes it. end_ is spared, so that what a caller has put on
  // it outlives a change of scale.
  for (const stage::Ref& child : std::vector(floor_.children()))
    if (child.get() != end_) child->remove();
  const double scale = view_.camera().scale(), size = 1.5 * sizeOfThings(scale);
  const Artwork dot = signalArtwork("route-dot", size * 1.3, scale),
                step = signalArtwork("route-dot", size * .8, scale);
  for (size_t i = 0; i < route_.size(); ++i) {
    const MapPoint here = middleOf(route_[i]), before = middleOf(route_[i ? i - 1 : 0]);
    // Two small dots go between neighbouring cells: for middles at 0 and 30, at 10 and 20.
    if (i > 0)
      for (double share : {1. / 3, 2. / 3})
        put({std::lerp(before.x, here.x, share), std::lerp(before.y, here.y, share)}, step);
    put(here, dot);
  }
  for (MoveCell cell : passed_) put(middleOf(cell), signalArtwork("walked-dot", size * 1.3, scale));
  // Emptied before the return, so that without a route no tap meets an old flag.
  flag_ = {};
  if (route_.empty()) return;
  Artwork flag = signalArtwork("path-flag", size, scale);
  flag.box = {-12 * size, -36 * size, 36 * size, 46 * size};
  put(endPoint(), flag);
  floor_.children().back()->rename("flag");
  // This relies on the flag being the child added last.
  flag_ = static_cast<Sprite&>(*floor_.children().back()).area();
}

MapPoint RouteMarks::endPoint() const { return route_.empty() ? MapPoint{} : middleOf(route_.back()); }

bool RouteMarks::isFlagAt(MapPoint point) const { return flag_.has(point.x, point.y); }

MapPoint RouteMarks::middleOf(MoveCell cell) const {
  const MoveGrid grid = moveGrid(story_);
  // Half a cell is added to reach the middle: column 3 of cells 20 wide gives 70.
  return {(cell.x + .5) * grid.cellWidth, (cell.y + .5) * grid.cellHeight};
}

void RouteMarks::put(MapPoint point, Artwork artwork) {
  floor_.add(std::make_shared<Sprite>(view_.album()), point.x, point.y).show(std::move(artwork));
}
