#pragma once
// A scene of state over the whole screen: a painted hall, and two who speak in turn. Its layout includes diplomacy/hall.
#include "stage/window.hpp"
#include "store/records.hpp"

class HallWin : public stage::Window {
 protected:
  enum Side { left, right };

  /// It waits for a decision: neither Escape nor the right button closes it.
  explicit HallWin(std::string layout);

  /// "images/hall/reception". It fades in over the one before.
  void setScene(const std::string& picture);
  void seat(Side side, Hero hero);  // nobody: that side is empty
  /// The other steps into the shade. Without words both stand in the light.
  void say(Side side, const std::string& words);
  /// Lets the painting and the band reach the edges of a stage of any shape. For fill().
  void spread();

 private:
  Hero seated_[2];
  std::string scene_;
};
