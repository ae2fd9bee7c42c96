#include "toolkit/pictures/sprite.hpp"

#include <algorithm>
#include <cmath>
#include <utility>

#include "stage/painter.hpp"
#include "stage/stage.hpp"

void Sprite::show(Artwork artwork) {
  if (artwork.key != artwork_.key) {
    current_ = artwork.key.empty();
    wanted_.reset();
    coming_.clear();
    if (current_) prints_.clear();
  }
  artwork_ = std::move(artwork);
}

bool Sprite::fetch() {
  if (current_) return true;
  if (!wanted_) wanted_ = std::make_shared<bool>();
  coming_.resize(size_t(artwork_.frames));
  for (int frame = 0; frame < artwork_.frames; ++frame) {
    Print& print = coming_[size_t(frame)];
    if (print) continue;
    print = album_.find(artwork_.key + '#' + std::to_string(frame),
                        [frame, draw = artwork_.draw, wanted = std::weak_ptr(wanted_)] {
                          return wanted.expired() ? nullptr : draw(frame);
                        });
  }
  if (std::ranges::count(coming_, nullptr) > 0) return false;
  prints_ = std::exchange(coming_, {});
  printScale_ = artwork_.scale;
  return current_ = true;
}

void Sprite::rest() {
  current_ = artwork_.key.empty();
  wanted_.reset();
  prints_.clear();
  coming_.clear();
}

stage::Box Sprite::own() const { return artwork_.reach(); }

stage::Box Sprite::area() const {
  const stage::Box box = own();
  return {x + box.x, y + box.y, box.w, box.h};
}

Print Sprite::print() {
  constexpr double aFrame = 110;  // ms
  fetch();
  if (prints_.size() <= 1) return prints_.empty() ? nullptr : prints_.front();
  if (held_) return prints_[std::min(prints_.size() - 1, size_t(*held_ * double(prints_.size())))];
  stage::Clock& clock = stage()->clock;
  const double frame = std::floor(clock.now() / aFrame);
  if (clock.now() >= nextFrameAt_) {  // only what is seen keeps the stage drawing
    nextFrameAt_ = (frame + 1) * aFrame;
    clock.after(*this, nextFrameAt_ - clock.now(), [] {});
  }
  return prints_[size_t(frame) % prints_.size()];
}

void Sprite::paint(stage::Painter& painter, const stage::View& view) {
  const Print shown = print();
  if (!shown) return;
  const double stretch = artwork_.lettering ? 1 : view.scaleX / printScale_;
  painter.surface(shown.get(), view.moved(artwork_.dx, artwork_.dy), stretch);
}
