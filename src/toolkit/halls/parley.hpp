#pragma once
#include "toolkit/halls/hall_window.hpp"

// Among the lords of the heartland only kings do: the others receive on a couch.
bool hasThrone(Influence faction);
// On a throne or a couch, or on the rug before a khan's tent.
HallSpot seatOfLord(Influence faction, bool onThrone);
// The mats before a throne, from the inside out, left and right in turn.
HallSpot courtMat(std::size_t place);

// A hall in which two speak in turn, and which waits for a decision. The "foot" of its layout includes diplomacy/parley.
class ParleyWindow : public HallWindow {
 protected:
  enum Side { left, right };

  explicit ParleyWindow(std::string layout, bool closesAtBack = false) : HallWindow(std::move(layout), closesAtBack) {}

  void seat(Side side, Hero hero);  // nobody: that side is empty
  void say(Side side, const std::string& words);
  // The other's portrait steps into the shade; none: both stand in the light.
  void light(std::optional<Side> side);
  // The weightiest of the faction's officers line the way to the throne, but for those who are elsewhere in the scene.
  void lineUp(Influence faction, Stance stance, Hero except = {});

 private:
  Hero seated_[2];
};
