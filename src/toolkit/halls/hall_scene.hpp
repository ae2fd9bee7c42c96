#pragma once
// A painted hall, and officers who stand in it as figures of their own. Measures are those of the painting.
#include <functional>
#include <string>

#include "stage/pieces.hpp"
#include "store/records.hpp"

enum class Stance { stand, bow, kneel };

struct HallSpot {
  double x = 0, y = 0;  // of his feet
  double height = 260;  // of a standing man there
  bool facesLeft = false;
};

// He looks as in his portrait.
class HallFigure : public stage::Node {
 public:
  HallFigure(Hero hero, HallSpot spot, Stance stance);
  void pose(Stance stance);
  void takeOffCrown();
  // He steps out before all others, and back to his own spot and stance. His size stays.
  void walkTo(HallSpot goal, Stance there);
  void walkBack();
  // A plate at his feet. With an action, a tap on it or on him runs that. `muted`: he has nothing more to do here.
  void label(const std::string& words, std::function<void()> action = {}, bool muted = false);

 private:
  void walk(HallSpot goal, Stance there);

  Hero hero_;
  std::string sitter_;
  HallSpot home_;
  Stance homeStance_;
  bool facesLeft_;
  stage::Node &body_, &plate_;
  std::function<void()> action_;
};

class HallScene : public stage::Node {
 public:
  static constexpr double paintedWidth = 2048, paintedHeight = 1152;

  HallScene();
  // An asset such as "images/hall/council". All figures leave.
  void paintAs(const std::string& picture);
  // Carries the painting on to either side, dimmed, for a screen that is wider than it.
  void showWings(bool shown) { wings_.visible = shown; }
  // Add the far ones first. Keep their feet between x 310 and 1740: a screen of 4:3 shows no more of them.
  HallFigure& add(Hero hero, HallSpot spot, Stance stance = Stance::stand);
  // Null when he is not here.
  HallFigure* figureOf(Hero hero) const;

 private:
  stage::Picture &wings_, &painting_;
  stage::Node& figures_;
};
