#include "screens/map/markers/route_marks.hpp"

#include "realm/ways/grid.hpp"
#include "screens/map/markers/artworks.hpp"
#include "stage/pieces.hpp"

void RouteMarks::show(Route route, Route passed, double range) {
  route_ = std::move(route);
  passed_ = std::move(passed);
  range_ = range;
  floor_.removeAll();
  end_ = route_.empty() ? nullptr : &floor_.add(std::make_shared<stage::Node>(), endPoint().x, endPoint().y);
  if (end_ && range_ > 0) {
    constexpr double flatness = .66;
    const auto ring = std::make_shared<stage::Shape>(stage::Shape::oval, 2 * range_, 2 * range_ * flatness, 0xFF0000, .2);
    end_->add(ring, -range_, -range_ * flatness);
  }
  layOut();
}

void RouteMarks::layOut() {
  for (const stage::Ref& child : std::vector(floor_.children()))
    if (child.get() != end_) child->remove();
  const double scale = view_.camera().scale(), size = 1.5 * sizeOfThings(scale);
  for (MoveCell cell : route_) put(middleOf(cell), signalArtwork("route-dot", size, scale));
  for (MoveCell cell : passed_) put(middleOf(cell), signalArtwork("walked-dot", size, scale));
  flag_ = {};
  if (route_.empty()) return;
  Artwork flag = signalArtwork("path-flag", size, scale);
  flag.box = {-12 * size, -36 * size, 36 * size, 46 * size};
  put(endPoint(), flag);
  floor_.children().back()->rename("flag");
  flag_ = static_cast<Sprite&>(*floor_.children().back()).area();
}

MapPoint RouteMarks::endPoint() const { return route_.empty() ? MapPoint{} : middleOf(route_.back()); }

bool RouteMarks::isFlagAt(MapPoint point) const { return flag_.has(point.x, point.y); }

MapPoint RouteMarks::middleOf(MoveCell cell) const {
  const MoveGrid grid = moveGrid(story_);
  return {(cell.x + .5) * grid.cellWidth, (cell.y + .5) * grid.cellHeight};
}

void RouteMarks::put(MapPoint point, Artwork artwork) {
  floor_.add(std::make_shared<Sprite>(view_.album()), point.x, point.y).show(std::move(artwork));
}
