#include "stage/cover.hpp"

#include <cmath>

#include "stage/layout.hpp"
#include "stage/pieces.hpp"
#include "stage/window.hpp"

namespace stage {

static bool isSolid(const Node& node) { return node.visible && node.alpha == 1 && !node.mask && !node.effect.kind; }

static double areaOf(const Cover& cover) { return cover.pixels.w * cover.pixels.h; }

static Cover coverOf(const Node& layout) {
  constexpr double rounding = 2;  // pixels
  Cover found;
  for (const Ref& piece : layout.children()) {
    const auto* ground = dynamic_cast<const Skin*>(piece.get());
    if (!ground || ground->style != "window" || !isSolid(*ground)) continue;
    const Box box = ground->toStage(ground->own());
    const double left = std::ceil(box.x + rounding), top = std::ceil(box.y + rounding);
    const Box pixels{left, top, std::floor(box.x + box.w - rounding) - left,
                     std::floor(box.y + box.h - rounding) - top};
    if (Cover one{ground, pixels}; areaOf(one) > areaOf(found)) found = one;
  }
  return found;
}

static void look(const Node& node, int deeper, Cover& best) {
  constexpr double worthwhile = .7;  // an upper window hides more than one, even if it is somewhat smaller
  for (const Ref& child : node.children()) {
    if (!node.shows(*child) || !isSolid(*child)) continue;
    if (const auto* layout = dynamic_cast<const Layout*>(child.get())) {
      const Cover found = coverOf(*layout);
      if (found.ground && areaOf(found) > worthwhile * areaOf(best)) best = found;
    } else if (deeper > 0) {
      look(*child, deeper - 1, best);
    }
  }
}

Cover findCover(const Node& stage) {
  constexpr int windowsLie = 3;  // below the stage: all layers, one layer, the window
  Cover best;
  look(stage, windowsLie, best);
  return best;
}

}  // namespace stage
