/*
 * Keeps the middle and the zoom of the view, and works out from them which box of the map fills
 * the screen. Each change of size or of the shown scale ends in look(), which holds that box
 * within the map.
 */
#include "screens/map/canvas/camera.hpp"

#include <algorithm>
#include <cmath>

void Camera::resize(double dotsWide, double dotsHigh, double dotsAUnit) {
  dotsWide_ = dotsWide;
  dotsHigh_ = dotsHigh;
  dotsAUnit_ = dotsAUnit;
  approach(1);
}

double Camera::scale() const {
  constexpr double fewest = 2;
  // Zoom 1 with .7 dots a unit gives 5.6 eighths, so 6, which is a scale of .75.
  return std::max(std::round(zoom_ * dotsAUnit_ * 8), fewest) / 8;
}

stage::Box Camera::around(double scale) const {
  const double wide = dotsWide_ / scale, high = dotsHigh_ / scale;
  const double left = std::max(0., std::min(centre_.x - wide / 2, mapWidth_ - wide));
  const double top = std::max(0., std::min(centre_.y - high / 2, mapHeight_ - high));
  return {left, top, wide, high};
}

void Camera::look(MapPoint point) {
  centre_ = point;
  const stage::Box view = seen();
  // Kept as the edges allow it: otherwise a pan past one would have to be undone before the view
  // moved back.
  centre_ = {view.x + view.w / 2, view.y + view.h / 2};
}

void Camera::pan(double dotsRight, double dotsDown) {
  look({centre_.x + dotsRight / shownScale_, centre_.y + dotsDown / shownScale_});
}

void Camera::setZoom(double zoom) { zoom_ = std::clamp(zoom, MIN_SCALE, MAX_SCALE); }

void Camera::approach(double share) {
  constexpr double unseen = .004;
  const double way = scale() / shownScale_;
  shownScale_ = share >= 1 || std::abs(way - 1) < unseen ? scale() : shownScale_ * std::pow(way, share);
  look(centre_);
}

double originalZoom(double windowMode) {
  return windowMode > 0 ? std::clamp(1 / windowMode, Camera::MIN_SCALE, Camera::MAX_SCALE) : 1;
}
