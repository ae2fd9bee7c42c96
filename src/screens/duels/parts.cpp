/*
 * Draws the portraits and seals that several windows share, finds the ground for a scene, and puts
 * off an act until a window has closed.
 */
#include "screens/duels/parts.hpp"

#include "stage/utf8.hpp"
#include "toolkit/global/changes.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/officers/presence.hpp"

std::string getDuelGround(int scene) {
  const auto groundOf = [](int number) { return fmt::format("layouts/soloscene/Scene{}", number); };
  return stage::findPicture(groundOf(scene)).empty() ? groundOf(1) : groundOf(scene);
}

// The frame is laid last, over the portrait. Only the portrait's holder is returned, so a caller
// who greys or dims it leaves backing and frame as they are.
stage::Holder& putSitter(const stage::Put& on, stage::Box at, Hero hero) {
  on.skin(at, "sitter");
  auto& holder = on.on.add(std::make_shared<stage::Holder>(at.w, at.h), at.x, at.y);
  putPortrait(holder, hero);
  on.skin(at, "frame");
  return holder;
}

// Centred on x and y. Two characters widen it: a side of 60 gives 96 by 60.
void putSeal(const stage::Put& on, double x, double y, double side, const std::string& words, bool isGrey) {
  const double width = side * (stage::utf8::length(words) > 1 ? 1.6 : 1);
  const stage::Box at{x - width / 2, y - side / 2, width, side};
  on.skin(at, "seal").effect.kind = isGrey ? stage::Effect::grey : stage::Effect::none;
  on.text(at, words, {.font = "brush.seal", .size = side * .64});
}

void afterClosing(std::function<void()> act) { global().myStage.clock.later(whileGameRuns(std::move(act))); }
