#include "screens/map/canvas/gestures.hpp"

#include <utility>

#include "stage/stage.hpp"

using stage::Event;
using stage::On;

namespace {

constexpr double step = 80;  // design units, of a key and of half a second at the edge
constexpr double zoomAWheelStep = .1, zoomAKey = .3;
constexpr double keyEasing = 70, throwEasing = 170;  // ms
constexpr double slowestThrow = .5;                  // dots a ms
constexpr double margin = 50, rim = 4;               // dots from the edge of the screen

struct Arrow {
  std::string_view key, letter;
  double x, y;
};
constexpr Arrow arrows[] = {{"Left", "A", -1, 0}, {"Right", "D", 1, 0}, {"Up", "W", 0, -1}, {"Down", "S", 0, 1}};

// -1 or 1 near an edge; more where the pointer is pushed right against it, for a long way at this pace is a bore.
double pullOfEdge(double at, double end, double band) {
  constexpr double haste = 7;
  const double gap = std::min(at, end - at);
  return gap >= band ? 0 : (at < end / 2 ? -1 : 1) * (gap < rim ? haste : 1);
}

}  // namespace

Gestures::Gestures(MapView& view) : view_(view) {
  on(On::added, [this](Event&) {
    overhear(view_, On::press, [this](Event& event) { press(event); });
    overhear(view_, On::over, [this](Event&) { overMap_ = true; });
    overhear(view_, On::out, [this](Event&) { overMap_ = cameOverMap_ = false; });
    overhear(view_, On::move, [this](Event& event) {
      const stage::Box screen = view_.own();
      cameOverMap_ |= pullOfEdge(event.x, screen.w, margin) == 0 && pullOfEdge(event.y, screen.h, margin) == 0;
    });
    overhear(view_, On::wheel,
             [this](Event& event) { view_.setZoom(view_.camera().zoom() + event.wheel * zoomAWheelStep); });
    overhear(view_, On::pinch, [this](Event& event) {
      grip_.reset();
      view_.setZoom(view_.camera().zoom() * event.factor);
    });
    // A drag goes on when the pointer passes over a bar.
    overhear(*stage(), On::move, [this](Event& event) { drag(event); });
    overhear(*stage(), On::release, [this](Event&) { release(); });
  });
  on(On::frame, [this](Event&) { frame(); });
}

void Gestures::reachUnder(stage::Node& bars) {
  overhear(bars, On::over, [this](Event&) { overBars_ = true; });
  overhear(bars, On::out, [this](Event&) { overBars_ = false; });
}

bool Gestures::key(const std::string& name) {
  for (const Arrow& arrow : arrows) {
    if (name != arrow.key && name != arrow.letter) continue;
    ahead_.x += arrow.x * step * stage()->scale();
    ahead_.y += arrow.y * step * stage()->scale();
    easing_ = keyEasing;
    return true;
  }
  const int nearer = (name == "=" || name == "Keypad +") - (name == "-" || name == "Keypad -");
  if (nearer) view_.setZoom(view_.camera().zoom() + nearer * zoomAKey);
  return nearer;
}

void Gestures::stop() { ahead_ = speed_ = dragged_ = {}; }

void Gestures::press(const Event& event) {
  stop();
  grip_ = {event.x, event.y};
}

void Gestures::drag(const Event& event) {
  if (!grip_) return;
  const Way way{grip_->x - event.x, grip_->y - event.y};
  grip_ = {event.x, event.y};
  dragged_ = {dragged_.x + way.x, dragged_.y + way.y};
  view_.pan(way.x, way.y);
}

void Gestures::release() {
  if (!std::exchange(grip_, {}) || std::hypot(speed_.x, speed_.y) < slowestThrow) return;
  easing_ = throwEasing;
  ahead_ = {speed_.x * easing_, speed_.y * easing_};
}

void Gestures::frame() {
  const double passed = stage()->clock.now() - std::exchange(lastFrame_, stage()->clock.now());
  if (passed <= 0) return;
  if (grip_) {
    constexpr double memory = 30;  // ms: a hand that rests before it lets go throws nothing
    const double fresh = 1 - std::exp(-passed / memory);
    speed_ = {std::lerp(speed_.x, dragged_.x / passed, fresh), std::lerp(speed_.y, dragged_.y / passed, fresh)};
    dragged_ = {};
    return;
  }
  if (ahead_.x != 0 || ahead_.y != 0) {
    const double share = std::hypot(ahead_.x, ahead_.y) < 1 ? 1 : 1 - std::exp(-passed / easing_);
    view_.pan(ahead_.x * share, ahead_.y * share);
    ahead_ = {ahead_.x * (1 - share), ahead_.y * (1 - share)};
  }
  scrollAtEdge(passed);
}

void Gestures::scrollAtEdge(double passed) {
  constexpr double patience = 500;  // ms before it begins, and for each step
  // A pointer that a closing window has left near the edge asks for nothing.
  const double band = cameOverMap_ ? margin : rim;
  const double right = pullOfEdge(stage()->pointerX(), stage()->pixelsWide(), band);
  const double down = pullOfEdge(stage()->pointerY(), stage()->pixelsHigh(), band);
  const bool atEdge = (overMap_ || overBars_) && (right != 0 || down != 0) && !stage()->touch;
  atEdgeFor_ = atEdge ? atEdgeFor_ + passed : 0;
  if (atEdgeFor_ < patience) return;
  const double dots = step * stage()->scale() * passed / patience;
  view_.pan(right * dots, down * dots);
}
