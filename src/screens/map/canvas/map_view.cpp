/*
 * Ties the camera to the land and its layers, and turns each change of the view into the place and
 * size of one node, world_. Whatever moves the camera goes on to update(), which places world_,
 * refills the land when the wanted scale or the letters' size has changed, and lets follow() tell
 * the layers what is near. frame() eases the zoom and has the layers ask for pictures until none
 * is missing. The land must stay the first layer, for front() is what gets refilled.
 */
#include "screens/map/canvas/map_view.hpp"

#include <utility>

#include "stage/stage.hpp"

namespace {

constexpr size_t tileBytes = 64 << 20, pictureBytes = 32 << 20;
constexpr double readyBeyond = 360;  // dots around the screen whose pictures are kept ready
constexpr double stride = 120;       // dots that the view moves before it asks what has come near
constexpr double zoomTime = 55;      // ms in which the zoom goes two thirds of its way

}  // namespace

MapView::MapView(Land land)
    : land_(std::move(land)),
      camera_(land_.width(), land_.height()),
      tilePictures_(tileBytes),
      pictures_(pictureBytes),
      world_(make<Node>()) {
  world_.mouseEnabled = world_.mouseChildren = false;
  layers_.push_back(&world_.make<MapLayer>(tileSprites(land_, tilePictures_)));
  on(stage::On::added, [this](stage::Event&) { fit(); });
  on(stage::On::resized, [this](stage::Event&) { fit(); });
  on(stage::On::frame, [this](stage::Event&) { frame(); });
}

MapLayer& MapView::addLayer() {
  return *layers_.emplace_back(&world_.make<MapLayer>([this] { return std::make_shared<Sprite>(pictures_); }));
}

stage::Node& MapView::addFloor() { return world_.make<Node>(); }

stage::Box MapView::own() const {
  const stage::Stage* on = stage();
  return on ? stage::Box{0, 0, 1. * on->pixelsWide(), 1. * on->pixelsHigh()} : stage::Box{};
}

double MapView::letterScale() const {
  const double forScreen = std::max({.85, .45 + .6 * camera_.dotsAUnit(), camera_.dotsAUnit()});
  const double forZoom = std::clamp(.8 + .35 * camera_.scale() / forScreen, .95, 1.3);
  // One dot a unit at zoom 1 gives 1.05 for the screen, times 1.133 for the zoom: 1.19, which
  // becomes 1.2 in steps of a twentieth.
  return std::round(forScreen * forZoom * 20) / 20;
}

MapPoint MapView::pointAt(double stageX, double stageY) const {
  const stage::Box at = world_.fromStage({stageX, stageY});
  return {at.x, at.y};
}

bool MapView::shows(MapPoint point) const {
  constexpr double margin = 80;
  const stage::Box seen = camera_.seen();
  return stage::Box{seen.x - margin, seen.y - margin, seen.w + 2 * margin, seen.h + 2 * margin}.has(point.x, point.y);
}

void MapView::look(MapPoint point) {
  camera_.look(point);
  update();
}

void MapView::pan(double dotsRight, double dotsDown) {
  camera_.pan(dotsRight, dotsDown);
  update();
}

void MapView::setZoom(double zoom, bool atOnce) {
  camera_.setZoom(zoom);
  if (atOnce) camera_.approach(1);
  update();
}

void MapView::setSeason(art::map::Season season) {
  if (std::exchange(season_, season) != season) repaintLand();
}

void MapView::setTiles(std::vector<std::string> files) {
  if (files == land_.tiles) return;
  land_.tiles = std::move(files);
  repaintLand();
}

void MapView::repaintLand() {
  layers_.front()->fill(tilesOf(land_, camera_.scale(), season_));
  whole_ = false;
}

void MapView::fit() {
  camera_.resize(own().w, own().h, stage()->scale());
  update();
}

void MapView::frame() {
  const double passed = stage()->clock.now() - std::exchange(lastFrame_, stage()->clock.now());
  if (camera_.shownScale() != camera_.scale()) {
    // The share grows with the time passed, so the pace does not hang on the frame rate: 16 ms
    // cover about a quarter of what is left.
    camera_.approach(1 - std::exp(-passed / zoomTime));
    update();
  }
  const bool tiles = tilePictures_.arrive(stage()->waits);
  const bool pictures = pictures_.arrive(stage()->waits);
  if (!tiles && !pictures && whole_) return;
  whole_ = true;
  for (MapLayer* layer : layers_) whole_ &= layer->fetch();
  if (whole_) tilePictures_.tidy();  // of a close view, those of the last place alone take 60 MB
  stage()->changed |= tiles || pictures;
}

void MapView::update() {
  // The camera keeps what it was told before there is a stage; fit() applies it once the view is
  // added.
  if (!stage()) return;
  const stage::Box seen = camera_.seen();
  const double scale = camera_.shownScale();
  world_.scaleX = world_.scaleY = scale;
  world_.x = -std::round(seen.x * scale);
  world_.y = -std::round(seen.y * scale);
  stage()->changed = true;
  // This asks for the wanted scale, not the shown one, so that a zoom step refills the land once
  // and not at each frame of its easing.
  if (paintedScale_ != camera_.scale() || paintedLetters_ != letterScale()) {
    paintedScale_ = camera_.scale();
    paintedLetters_ = letterScale();
    // Against an empty box the view counts as far moved, so follow() works out near_ anew for this
    // scale.
    followed_ = {};
    layers_.front()->fill(tilesOf(land_, paintedScale_, season_));
    if (rescaled) rescaled();
  }
  follow();
  if (moved) moved();
}

void MapView::follow() {
  // Both boxes count: zooming out asks for the outer tiles before they are seen, and zooming in
  // keeps those still on the screen.
  const stage::Box view = camera_.seen().joined(camera_.toBeSeen());
  const double scale = camera_.scale();
  const double change = std::max({std::abs(view.x - followed_.x), std::abs(view.y - followed_.y),
                                  std::abs(view.w - followed_.w), std::abs(view.h - followed_.h)});
  // As stride is less than readyBeyond, what was made ready the last time still reaches past the
  // screen when this is skipped.
  if (change * scale < stride) return;
  followed_ = view;
  const double more = readyBeyond / scale;
  near_ = {view.x - more, view.y - more, view.w + 2 * more, view.h + 2 * more};
  for (MapLayer* layer : layers_) layer->follow(near_);
  tilePictures_.tidy();
  whole_ = false;
}
