/*
 * Hands a path request to the map screen's handler, if set.
 */
#include "toolkit/global/path_request.hpp"

#include "toolkit/global/global.hpp"

void initMoveContainer(PathRequest request) {
  if (const auto& pick = global().myMainGame.pickPath) pick(std::move(request));
}
