#pragma once
// A command with a layout of its own. It has the holder "price", and one for each amount.
#include "realm/throne/orders/order.hpp"
#include "stage/window.hpp"
#include "toolkit/global/played_game.hpp"
#include "toolkit/orders/amount_control.hpp"

class OrderWindow : public stage::Window {
 protected:
  OrderWindow(std::string layout, PlayedGame game);

  // Into the holder of that name; `title` is the keypad's.
  void putAmount(const std::string& holder, const std::string& title, AmountControl control);
  void putPriceOf(const Command& command);
  // The most pressing first, as there is room for three; where there are none, the other words.
  void remark(std::vector<std::string> remarks, const std::string& otherwise = "");
  // Says why it is refused; or carries it out, closes, and hands its notice on.
  void give(const Command& command, const std::function<void(const std::string& notice)>& done);

  const PlayedGame game_;

 private:
  AmountControls amounts_{*this};
};
