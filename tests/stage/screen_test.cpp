// What the system's events come to, on a display that nobody sees.
#include "stage/screen.hpp"

#include <SDL.h>
#include <gtest/gtest.h>

#include "stage/list.hpp"

using namespace stage;

// Pushes SDL events into the queue and lets the real loop of the screen handle them, so time here
// is real.
class ScreenTest : public testing::Test {
 protected:
  ScreenTest() {
    screen.showWindow({800, 600});
    list.fill(50, [](Node&, int) {});
    screen.stage().on(On::back, [this](Event&) { ++backs; });
  }
  // The drivers must be named before SDL starts, and so before the screen is built. That is why
  // the member is made by this function.
  static Screen unseen() {
    for (const char* driver : {"SDL_VIDEODRIVER", "SDL_AUDIODRIVER"}) setenv(driver, "dummy", true);
    return Screen("");
  }
  // Runs the loop until a timer stops it. `ended` is still true from the last call and has to be
  // reset first.
  void pass(double ms) {
    screen.ended = false;
    screen.stage().clock.after(list, ms, [this] { screen.ended = true; });
    screen.run();
  }
  static void point(SDL_EventType type, Uint32 device, int y) {
    SDL_Event event{};
    event.type = type;
    // Motion and buttons are different members of SDL's union, each with its own fields.
    if (type == SDL_MOUSEMOTION) {
      event.motion.which = device;
      event.motion.x = 400;
      event.motion.y = y;
    } else {
      event.button.which = device;
      event.button.button = SDL_BUTTON_LEFT;
      event.button.x = 400;
      event.button.y = y;
    }
    // Only queues the event; the next `pass` delivers it.
    SDL_PushEvent(&event);
  }
  // Where the list lies after something has gone up over it.
  double dragged(Uint32 device) {
    list.scrollTo(0);
    point(SDL_MOUSEBUTTONDOWN, device, 500);
    // The pauses let the loop see press, move and release one after another.
    pass(30);
    point(SDL_MOUSEMOTION, device, 300);
    pass(30);
    point(SDL_MOUSEBUTTONUP, device, 300);
    pass(30);
    return list.content().y;
  }
  void rest(Uint32 device) {
    point(SDL_MOUSEBUTTONDOWN, device, 500);
    // Longer than the 500 ms after which a press is a long one.
    pass(600);
    point(SDL_MOUSEBUTTONUP, device, 500);
    pass(30);
  }

  Screen screen = unseen();
  // Lives on the screen's stage and must be declared after it.
  List& list = screen.stage().make<List>(800, 600, 100.);
  int backs = 0;
};

TEST_F(ScreenTest, AFingerMovesListsAndIsTheRightButtonWhereItRests) {
  // SDL gives this id to the mouse events that it makes from touches.
  constexpr Uint32 mouse = 0, finger = SDL_TOUCH_MOUSEID;
  EXPECT_EQ(dragged(mouse), 0);
  EXPECT_LT(dragged(finger), -100);
  rest(mouse);
  EXPECT_EQ(backs, 0);
  rest(finger);
  EXPECT_EQ(backs, 1);
}
