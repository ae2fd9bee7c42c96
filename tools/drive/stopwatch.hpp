#pragma once
// What the player's inputs cost him: how long each window takes to open, and the frames that are late.
#include <memory>
#include <string>
#include <vector>

#include "screens/start/play.hpp"

// The windows on a stage, and what each is called: its class and title.
std::vector<stage::Ref> windowsOn(stage::Node& stage);
std::string nameOf(const stage::Node& window);

class Stopwatch {
 public:
  // From now on the taps and keys of a script are measured, as a player has them: sixty frames a second, and no picture
  // is waited for. Only the work of the stage's own thread counts, so that a busy machine changes little.
  void watch(Play& play);
  void print() const;  // the slowest first

 private:
  struct Opening {
    std::string window;  // its class and title
    double opening = 0;  // ms until it stands there, without the pictures that workers bring
    double longest = 0;  // of its first frames
    std::string input;   // which opened it
  };
  using Windows = std::vector<std::weak_ptr<stage::Node>>;
  void measure(Play& play, const std::string& input, const std::function<void()>& act);
  void note(Opening opening);

  std::vector<Opening> openings_;  // the slowest of each window, and of each input that opens none
};
