#include "stage/aside.hpp"

#include "stage/painter.hpp"
#include "stage/stage.hpp"

namespace stage {

static void await(Node& owner, const std::string& key, const Loader::Draw& work, const std::function<void()>& done) {
  if (!owner.stage()) return;
  const bool isDone = owner.stage()->painter.prepare(key, work);
  owner.stage()->clock.later(owner,
                             [&owner, key, work, done, isDone] { isDone ? done() : await(owner, key, work, done); });
}

void aside(Node& owner, std::function<void()> work, std::function<void()> done) {
  static int count = 0;
  const auto draw = [work = std::move(work)]() -> cairo_surface_t* {
    work();
    return nullptr;
  };
  await(owner, "aside " + std::to_string(++count), draw, done);
}

}  // namespace stage
