/*
 * Looks in each frame whether global().changes has moved or the window has just been uncovered,
 * and if so marks the stage as changed and calls act.
 */
#include "toolkit/global/changes.hpp"

#include <utility>

#include "toolkit/global/global.hpp"

void whenChanged(stage::Node& window, std::function<void()> act) {
  const auto follow = [&window, act = std::move(act), wasCovered = false,
                       seen = global().changes](stage::Event&) mutable {
    if (!window.stage()) return;
    const bool isCovered =
        window.parent()->children().back().get() != &window || !global().infoContainer.children().empty();
    const bool isUncovered = std::exchange(wasCovered, isCovered) && !isCovered;
    // The exchange runs in either case, so a change seen together with an uncovering is not
    // answered again in the next frame.
    if (std::exchange(seen, global().changes) == global().changes && !isUncovered) return;
    window.stage()->changed = true;
    act();
  };
  window.on(stage::On::frame, follow);
}
