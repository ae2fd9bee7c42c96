#include "screens/global/uncovered.hpp"

#include <utility>

#include "screens/global/global.hpp"

void whenUncovered(stage::Node& window, std::function<void()> act) {
  window.on(stage::On::frame, [&window, act = std::move(act), wasCovered = false](stage::Event&) mutable {
    if (!window.stage()) return;
    const bool covered =
        window.parent()->children().back().get() != &window || !global().infoContainer.children().empty();
    if (!std::exchange(wasCovered, covered) || covered) return;
    window.stage()->changed = true;
    act();
  });
}
