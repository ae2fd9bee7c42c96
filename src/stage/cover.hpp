#pragma once
#include "stage/node.hpp"
#include "stage/painter.hpp"

namespace stage {

// The largest ground of a window on the stage.
Cover findCover(const Node& stage);

}  // namespace stage
