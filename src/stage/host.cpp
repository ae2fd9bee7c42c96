#include "stage/host.hpp"

#include <algorithm>

#include "stage/painter.hpp"

namespace stage {

Host::Host(Size size)
    : frame_(own(newSurface(CAIRO_FORMAT_RGB24, size.w, size.h))),
      painter_(std::make_unique<Painter>(frame_.get())),
      stage_(std::make_shared<Stage>(*painter_, size.w, size.h)) {}

Host::~Host() = default;

void Host::resize(Size size) {
  size = {std::max(1, size.w), std::max(1, size.h)};
  if (size == Size{stage_->pixelsWide(), stage_->pixelsHigh()}) return;
  frame_ = own(newSurface(CAIRO_FORMAT_RGB24, size.w, size.h));
  painter_->retarget(frame_.get());
  stage_->resize(size.w, size.h);
}

Headless::Headless(Size screen) : Host(screen), screen_(screen) { stage().waits = true; }

}  // namespace stage
