#pragma once
// An amount in a row: minus, the figure, plus, a slider, and its limit.
#include <functional>
#include <optional>

#include "stage/put.hpp"

struct AmountControl {
  std::string name;  // of the figure's button; the others are name + "_less", "_more", "_slider"
  double value = 0, most = 0;
  std::string unit;
  std::function<void(double)> set;  // gets what lies within the limits; the rows may be made anew by it
  std::function<void()> type;       // a tap on the figure: opens the keypad
};

// A member of a window: it follows a drag even while the window makes its rows anew.
class AmountControls {
 public:
  explicit AmountControls(stage::Node& window);
  // The box is at least 800 wide. Gives the figure's button.
  stage::Button& put(const stage::Put& on, stage::Box box, const AmountControl& control);

 private:
  void slide(const stage::Event& pointer) const;

  std::optional<AmountControl> held_;
  stage::Box track_;  // in pixels
};
