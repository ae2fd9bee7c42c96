#pragma once
// Work that would hold up a frame.
#include "stage/node.hpp"

namespace stage {

// A worker does it, beside the pictures; he may touch nothing that changes meanwhile. Then calls `done` on a later
// frame, unless the owner has left the stage.
void aside(Node& owner, std::function<void()> work, std::function<void()> done);

}  // namespace stage
