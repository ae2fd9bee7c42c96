#include "toolkit/dialogs/keypad.hpp"

#include <cmath>

#include "base/number_text.hpp"
#include "stage/window.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"

using namespace stage;

namespace {

class KeyboardWin : public Window {
 public:
  KeyboardWin(AmountRequest request, std::function<void(double)> confirmed)
      : Window({.layout = "dialogs/keyboard", .veil = 0, .place = free}),
        request_(std::move(request)),
        confirmed_(std::move(confirmed)) {}

 private:
  Box room() {
    return {0, 0, std::trunc(stage()->unitsWide() - layout().designWidth),
            std::trunc(stage()->unitsHigh() - layout().designHeight)};
  }

  void fill() override {
    constexpr double air = 24;
    layout().x = std::max(0., room().w - air);
    layout().y = std::max(0., room().h - air);
    showValue(request_.reset);
  }

  void opened() override {
    texts({{"prompt", request_.title}, {"limit", "至多 " + doNumber(request_.max)}});
    for (int digit = 0; digit <= 9; ++digit)
      button("key" + std::to_string(digit), [this, digit] { addContent(digit); });
    button("keymin", [this] { setContent(request_.min); });
    button("keymax", [this] { setContent(request_.max); });
    button("keydel", [this] { delContent(); });
    button("keyclear", [this] { setContent(0); });
    button("keyreset", [this] { setContent(request_.reset); });
    button("cancel", [this] { close(); });
    button("confirm", [this] { answer(confirmed_, value_); });
    piece<Holder>("control").make<Shape>(Shape::box, piece<Holder>("control").w, piece<Holder>("control").h, 0, 0);
    piece("control").on(On::press, [this](Event&) { stage()->drag(layout(), room()); });
    on(On::wheel, [this](Event& turn) { nudge(turn.wheel > 0 ? 1 : -1); });
  }

  void setContent(double value) {
    if (value < request_.min) {
      alert("不能小于" + numberText(request_.min) + "。");
      value = request_.min;
    } else if (value > request_.max) {
      alert("不能大于" + numberText(request_.max) + "。");
      value = request_.max;
    }
    showValue(value);
  }

  void addContent(int digit) {
    const bool hasRoom = request_.max > 9;  // else the digit takes the place of the one shown
    setContent(value_ > 0 && hasRoom ? parseNumber(numberText(value_) + std::to_string(digit)) : digit);
  }
  void delContent() { setContent(std::trunc(value_ / 10)); }

  // The wheel stops at the limits without a word.
  void nudge(int direction) {
    const double next = value_ + direction * amountStep(request_.max);
    showValue(std::max(request_.min, std::min(next, request_.max)));
  }

  void showValue(double value) {
    value_ = value + 0.;  // never "-0"
    const std::string digits = numberText(value_);
    texts({{"content", digits}, {"reading", doNumber(value_) == digits ? "" : doNumber(value_)}});
    share("share", request_.max > 0 ? value_ / request_.max : 0);
  }

  AmountRequest request_;
  std::function<void(double)> confirmed_;
  double value_ = 0;
};

}  // namespace

double amountStep(double max) { return std::pow(10, std::max(0., std::ceil(std::log10(std::max(1., max))) - 2)); }

void askForAmount(AmountRequest request, std::function<void(double)> confirmed) {
  open<KeyboardWin>(global().winContainer, std::move(request), std::move(confirmed));
}
