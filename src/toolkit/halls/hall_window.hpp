#pragma once
#include "stage/window.hpp"
#include "toolkit/halls/hall_scene.hpp"

// A window that is a painted hall from edge to edge, on a screen of any shape.
//
// Its layout is 2048 x 1152 and begins with <holder name="hall"/>. The clips "top" and "foot", where it has them, keep
// to those edges of the screen, and a panel "band" in them runs from side to side.
class HallWindow : public stage::Window {
 protected:
  explicit HallWindow(std::string layout, bool closesAtBack = true);

  virtual void peopleHall() = 0;  // once, first: hall().paintAs(...), hall().add(...)
  virtual void fillHall() = 0;    // as fill() of any window
  HallScene& hall() { return *scene_; }

 private:
  void fill() final;
  void coverScreen();

  HallScene* scene_ = nullptr;
};
