/*
 * Works out the size of the stage and puts it into effect through the host. setWindowMode() splits
 * three ways: zero or less is full screen, a phone gets a wide shape cut to its shorter side, and
 * a desktop gets a window of a fixed shape.
 */
#include "toolkit/global/window_modes.hpp"

#include <algorithm>

#include "toolkit/global/global.hpp"

using stage::Size;

namespace {
constexpr double smallestRate = .3, widestRatio = 4;
constexpr Size windowShape{1280, 800};
}  // namespace

Size rateWindowSize(Size screen, double rate) {
  // By the side of the screen that has less room for this shape.
  if (screen.w * windowShape.h < screen.h * windowShape.w) {
    // At rate .5 a 1000 x 1000 screen gives 500 x 312, the fraction being cut off; 1920 x 1080
    // goes by height instead and gives 864 x 540.
    const int width = int(screen.w * rate);
    return {width, width * windowShape.h / windowShape.w};
  }
  const int height = int(screen.h * rate);
  return {height * windowShape.w / windowShape.h, height};
}

Size mobileWindowSize(Size screen, double ratio) {
  const int height = std::min(screen.w, screen.h);
  return {int(height * ratio), height};
}

void setWindowMode(double mode) {
  stage::Host& host = global().host;
  double& noted = global().myMember.WindowMode;
  if (mode <= 0) {
    noted = 0;
    host.showFullScreen();
  } else if (isMobile()) {
    noted = std::clamp(mode, 1., widestRatio);
    host.showFullScreen();
    host.resize(mobileWindowSize(host.screenSize(), noted));
  } else {
    // WindowRate is written only here, so it keeps the last desktop share while WindowMode is 0.
    noted = global().myMember.WindowRate = std::clamp(mode, smallestRate, 1.);
    host.showWindow(rateWindowSize(host.screenSize(), noted));
  }
}
