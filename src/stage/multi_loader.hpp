#pragma once
// Puts an asset into a container without knowing whether it is a picture or a layout.
#include "stage/node.hpp"
#include "stage/pictures.hpp"

namespace stage {

struct Placing {
  double x = 0, y = 0;
  double width = 0, height = 0;  // 0: its own, on that axis
  Fit fit = Fit::stretch;        // of a picture
  double alpha = 1;
  double fade = 0;  // seconds that it takes to appear, once it has come
  // On a later frame, when it has come and faded in, or is known to be missing or broken. Not when it has been taken
  // off the stage before: emptying a container cancels its loads.
  std::function<void()> done;
};

// `url` is below the asset folder and has no extension: "images/waiter", "layouts/event/e3". The content is the
// container's last child at once.
Node& MultiLoader(const std::string& url, Node& container, Placing placing = {});

}  // namespace stage
