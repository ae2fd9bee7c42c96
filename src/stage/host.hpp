#pragma once
// What a stage stands on: a window of the system (screen.hpp), or nothing at all (Headless).
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "stage/audio.hpp"
#include "stage/stage.hpp"
#include "stage/surface.hpp"

namespace stage {

class Host {
 public:
  explicit Host(Size size);
  virtual ~Host();
  Stage& stage() const { return *stage_; }
  cairo_surface_t* frame() const { return frame_.get(); }  // what the stage draws into
  void resize(Size size);                                  // of the frame and the stage

  bool ended = false;                           // set it to end the program
  std::function<void()> closeAsked;             // the player wants to close the window
  std::function<void(bool inFront)> activated;  // phones: the program comes to the front, or leaves it

  virtual Audio& audio() = 0;
  virtual Size screenSize() const = 0;
  virtual void showFullScreen() = 0;
  virtual void showWindow(Size size) = 0;
  virtual void openBrowser(const std::string& address) = 0;

  // What only a phone has to think about.
  virtual void keepAwake(bool) {}
  virtual bool mayStore() const { return true; }
  virtual void askToStore(std::function<void(bool granted)> answer) { answer(true); }

 private:
  Surface frame_;
  std::unique_ptr<Painter> painter_;
  std::shared_ptr<Stage> stage_;
};

// No display and no loudspeaker: the screen is as large as it was made, and what would leave the program is noted.
// It waits for pictures, so that every run shows the same.
class Headless : public Host {
 public:
  explicit Headless(Size screen);
  SilentAudio heard;
  std::vector<std::string> browsed;

  Audio& audio() override { return heard; }
  Size screenSize() const override { return screen_; }
  void showFullScreen() override { resize(screen_); }
  void showWindow(Size size) override { resize(size); }
  void openBrowser(const std::string& address) override { browsed.push_back(address); }

 private:
  Size screen_;
};

}  // namespace stage
