/*
 * Draws a row for choosing an amount and turns buttons, wheel and slider into calls of the
 * control's `set`. Nothing here stores the result: the owner does, and usually draws the row
 * again. A press on the slider copies the control into `held_`, the window's move events feed
 * slide(), and a release ends the drag.
 */
#include "toolkit/orders/amount_control.hpp"

#include <cmath>

#include "base/number_text.hpp"
#include "stage/theme.hpp"
#include "toolkit/dialogs/keypad.hpp"

using namespace stage;

namespace {

void setWithin(const AmountControl& control, double amount) {
  const auto set = control.set;  // the control may go with its row
  set(std::max(0., std::min(amount, std::floor(control.most))));
}

}  // namespace

AmountControls::AmountControls(Node& window) {
  // Listens on the window and not on the slider, which may be replaced in mid-drag.
  window.on(On::move, [this](Event& move) { slide(move); });
  window.on(On::release, [this](Event&) { held_.reset(); });
}

Button& AmountControls::put(const Put& on, Box box, const AmountControl& control) {
  constexpr double side = 56, figureWidth = 224, gap = 34, limitWidth = 210, knob = 22;
  const double most = std::floor(std::max(0., control.most));
  const double top = box.middleY() - side / 2;
  // Several notches of the wheel may come before the row is made anew.
  const auto step = [control, most, value = std::make_shared<double>(control.value)](int direction) {
    *value = std::clamp(*value + direction * amountStep(most), 0., most);
    setWithin(control, *value);
  };
  on.button({box.x, top, side, side}, "choice", "－", [step] { step(-1); }).rename(control.name + "_less");
  Button& figure = on.button({box.x + side, top - 8, figureWidth, side + 16}, "figure", "", control.type);
  figure.rename(control.name);
  Put(figure).text({8, 0, figureWidth - 16, figure.h}, numberText(control.value),
                   {.font = "great", .align = 'c', .size = 50});
  on.button({box.x + side + figureWidth, top, side, side}, "choice", "＋", [step] {
      step(1);
    }).rename(control.name + "_more");
  on.on.on(On::wheel, [step](Event& turn) { step(turn.wheel > 0 ? 1 : -1); });

  const double trackLeft = box.x + 2 * side + figureWidth + gap;
  // A box 800 wide leaves 800 - 210 - 22 - 370 = 198 for the track.
  const double trackWidth = box.x + box.w - limitWidth - knob - trackLeft;
  // Avoids dividing by zero where nothing can be taken.
  const double share = most > 0 ? control.value / most : 0;
  Node& slider = on.on.add(std::make_shared<Node>(), trackLeft, top);
  slider.rename(control.name + "_slider");
  Put(slider).rect({-knob, 0, trackWidth + 2 * knob, side}, 0, 0);
  Put(slider).gauge({0, side / 2 - 2, trackWidth, 5}, share);
  Put(slider).icon(share * trackWidth - knob / 2, (side - knob) / 2, knob, "done", theme::gold);
  slider.on(On::press, [this, control, trackWidth, &slider](Event& press) {
    held_ = control;
    // Kept in stage measures, as the pointer's are, so it holds good after this slider is gone.
    track_ = slider.toStage(Box{0, 0, trackWidth, side});
    // A mere tap on the track already sets the amount.
    slide(press);
  });
  on.text({box.x + box.w - limitWidth, box.y, limitWidth, box.h}, "至多 " + doNumber(most, control.unit),
          {.font = "note", .align = 'r'});
  return figure;
}

void AmountControls::slide(const Event& pointer) const {
  if (!held_) return;
  const double most = held_->most;
  const double share = (pointer.x - track_.x) / track_.w;
  // Rounds to steps, but the right end gives the full limit: with a limit of 1050 and steps of
  // 100, the middle gives 500 and the end 1050. Left of the track the share is negative, and
  // setWithin() makes it 0.
  setWithin(*held_, share >= 1 ? most : std::round(share * most / amountStep(most)) * amountStep(most));
}
