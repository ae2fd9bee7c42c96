#pragma once
// The application: from its start to the first splash, and the keys and requests that concern all of it.
#include "toolkit/global/global.hpp"

class Game {
 public:
  // Sets up the stage; the rest of the start follows with its frames.
  Game(stage::Host& host, const Launch& launch);
  ~Game();

 private:
  void listen();
  void switchFullScreen();
  GlobalConstant global_;
};

namespace stage {
class Screen;
}
// Shows it until the player or the system ends it, or a fault. What was played lies in a file then.
void runToItsEnd(stage::Screen& screen);
