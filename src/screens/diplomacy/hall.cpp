#include "screens/diplomacy/hall.hpp"

#include "base/text.hpp"
#include "screens/officers/presence.hpp"
#include "stage/put.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"

using namespace stage;

namespace {

constexpr double sceneFade = .6;  // seconds
const std::string sideNames[] = {"left", "right"};

}  // namespace

HallWin::HallWin(std::string layout)
    : Window({.layout = std::move(layout), .veil = 1, .closesAtVeil = false, .closesAtBack = false, .fit = 1}) {}

void HallWin::setScene(const std::string& picture) {
  if (std::exchange(scene_, picture) == picture) return;
  Holder& holder = piece<Holder>("scene");
  Picture& painting = Put(holder).picture({0, 0, holder.w, holder.h}, picture);
  painting.alpha = 0;
  painting.whenLoaded([this, &painting] { stage()->clock.tween(painting, &Node::alpha, 1, sceneFade, Ease::smooth); });
}

void HallWin::seat(Side side, Hero hero) {
  const std::string& name = sideNames[side];
  show(name, bool(hero));
  if (!hero || std::exchange(seated_[side], hero) == hero) return;
  putPortrait(piece<Holder>(name + ".portrait"), hero);
  text(name + ".name", hero.FullName());
  text(name + ".flag", std::string(firstCharacters(hero.influence()->FlagName, 1)));
}

void HallWin::say(Side side, const std::string& words) {
  constexpr double inShade = .45;
  const Hero speaker = seated_[side];
  const std::string name = speaker ? coloured(speaker.FullName() + "：", theme::gold) + "<br>" : "";
  text("content", words.empty() ? "" : name + words);
  for (Side one : {left, right}) piece(sideNames[one] + ".portrait").alpha = words.empty() || one == side ? 1 : inShade;
}

void HallWin::spread() {
  // The words stay at the lower edge, and the painting grows upwards and sideways from there.
  Layout& all = layout();
  const double wide = stage()->unitsWide() / all.scaleX, high = stage()->unitsHigh() / all.scaleY;
  all.y = stage()->unitsHigh() - all.designHeight * all.scaleY;
  Holder& scene = piece<Holder>("scene");
  const double scale = scene.scaleX = scene.scaleY = std::max(wide / scene.w, high / scene.h);
  scene.x = (scene.w - scene.w * scale) / 2;
  scene.y = std::max(scene.h - high, scene.h - scene.h * scale);
  Skin& band = piece<Skin>("band");
  band.x = (all.designWidth - wide) / 2;
  band.w = wide;
}
