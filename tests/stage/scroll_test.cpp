/*
 * Feeds wheel, drag, tap and press input to a 300 by 400 list with rows 50 high and checks where
 * its content comes to rest. y falls from 0 at the top to the list's height less the content's:
 * twenty rows give 400 - 1000 = -600. The fixture holds references to the live nodes, so each
 * check reads their present state.
 */
#include <fmt/format.h>

#include "stage/fixture.hpp"
#include "stage/list.hpp"

using namespace stage;

namespace {

class Scrolling : public StageTest {
 protected:
  List& list = layer.make<List>(300, 400, 50);
  const double& y = list.content().y;
  const Node& bar = *list.child("bar");
  void fill(int rows) {
    list.refill(rows, [](Node&, int) {});
  }
  Scrolling() {
    fill(20);
    top.move(100, 100);
  }
};

TEST_F(Scrolling, TheWheelMovesAndGlidesBackFromBeyondAnEnd) {
  top.wheel(-1);
  top.advance(300);
  EXPECT_EQ(y, -120);
  top.wheel(5);
  // A notch is 120, so five from -120 would lead to 480; the overshoot is held at height / 6.
  EXPECT_EQ(y, height / 6);
  EXPECT_EQ(bar.y, 0);
  top.advance(210);
  EXPECT_EQ(y, 0);
  top.wheel(1);
  top.wheel(-3);  // before it has glided back
  top.advance(300);
  EXPECT_EQ(y, height / 6 - 360);
}

TEST_F(Scrolling, TheBarIsDraggedOnADesktopAndTheContentOnAPhone) {
  driver.step("drag 100 300 100 100");
  EXPECT_EQ(y, 0);
  driver.step("tapat 295 200");  // the bar comes to the pointer
  EXPECT_EQ(y, -300);
  driver.step("drag 295 200 295 590");
  EXPECT_EQ(y, -600);

  top.touch = true;
  driver.step("drag 100 100 100 180");  // ten a frame are a tremble
  EXPECT_EQ(y, -600);
  driver.step("drag 100 100 100 260");
  // On touch the content travels three times as far as the finger.
  EXPECT_EQ(y, -600 + 3 * 160);
}

TEST_F(Scrolling, OnlyWhatIsTooLongScrollsAndOnlyRowsInSightExist) {
  fill(1000);
  list.reveal(999);
  EXPECT_EQ(y, 400 - 50000);
  // Eight rows fill the height, and a ninth shows when two are cut.
  EXPECT_LE(list.made(), 9u);
  fill(8);
  top.wheel(-1);
  EXPECT_EQ(y, 0);
  EXPECT_FALSE(bar.visible);

  auto& low = layer.make<EasingAction>(100, 60);  // no room for a bar
  Put(low.content()).rect({0, 0, 100, 60.3}, 0);
  low.refreshScrollBar();
  EXPECT_EQ(low.overflow(), 1);
  EXPECT_FALSE(low.child("bar")->visible);
}

TEST_F(Scrolling, ARowHearsTapsAndLongPressesButNotThoseOnItsButtons) {
  std::string log;
  list.fill(20, [&](Node& row, int) { Put(row).button({200, 0, 50, 50}, "quiet", "", [&] { log += "button "; }); });
  list.tapped = [&](int row) { log += fmt::format("tap{} ", row); };
  list.held = [&](int row) { log += fmt::format("held{} ", row); };
  list.scroll(-100);
  top.click(100, 75);
  top.click(220, 75);
  top.click(295, 100);  // the bar
  top.press(100, 25);
  top.advance(500);
  top.release(100, 25);
  // With y at -100, a tap at 75 falls at 175, in row 3, and the press at 25 falls at 125, in row
  // 2.
  EXPECT_EQ(log, "tap3 button held2 ");
}

}  // namespace
