#pragma once
// A window hides most of what lies beneath it: the map, and other windows. That part of a frame is not drawn.
#include "stage/node.hpp"

namespace stage {

struct Cover {
  const Node* ground = nullptr;  // once it is drawn itself, nothing is hidden any more
  Box pixels;
  bool hides(const Box& box) const {
    return ground && box.x >= pixels.x && box.y >= pixels.y && box.x + box.w <= pixels.x + pixels.w &&
           box.y + box.h <= pixels.y + pixels.h;
  }
};

/// Of the frame that is being drawn.
inline Cover cover;

/// The largest ground of a window on the stage.
Cover findCover(const Node& stage);

}  // namespace stage
