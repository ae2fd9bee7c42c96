/*
 * Sends pointer input to a small tree of nodes and checks who hears it, in which order, and what
 * lies under a point. Events go in through `top` in the stage's units, and a test then reads `log`
 * or asks the nodes. The button covers y 0 to 100 and the ground 200 to 300, so 50 and 250 hit one
 * each and 150 falls in the gap between them. Time passes only through `advance`.
 */
#include "stage/fixture.hpp"

using namespace stage;

class Events : public StageTest {
 protected:
  std::string log;
  Node& box = layer.make<Node>();
  Node& button = box.make<Node>();
  Node& ground = box.make<Node>();
  Events() {
    Put(button).rect({0, 0, 100, 100}, 0xFF0000);
    Put(ground).rect({0, 200, 100, 100}, 0x00FF00);
  }
  void note(Node& node, On kind, const std::string& word) {
    node.on(kind, [this, word](Event&) { log += word + " "; });
  }
};

TEST_F(Events, ReleaseBubblesToTheStageBeforeTheClickOnWhatWasPressedAndLetGo) {
  note(button, On::release, "up");
  note(top, On::release, "UP");
  note(button, On::click, "click");
  note(box, On::click, "CLICK");
  top.click(50, 50);
  EXPECT_EQ(log, "up UP click CLICK ");
  log.clear();
  top.press(50, 50);
  top.release(50, 250);  // let go on its neighbour: only what holds both is clicked
  EXPECT_EQ(log, "UP CLICK ");
}

TEST_F(Events, ListenersAndNodesMayComeAndGoWhileTheyAreCalled) {
  // Declared before the first listener, which captures it by reference, and filled in after it; by
  // the time of the click it holds the number of the second listener.
  int second = 0;
  button.on(On::click, [&](Event&) {
    log += "first ";
    button.off(second);
    note(button, On::click, "added");
    button.remove();
  });
  second = button.on(On::click, [&](Event&) { log += "dropped "; });
  button.on(On::removed, [&](Event&) {
    log += "leaves" + std::to_string(box.children().size()) + " ";  // still counted
    button.remove();                                                // is heard only once
    note(box.make<Node>(), On::added, "never, it was added before");
  });
  // Tells at the end whether the node was freed. `button` refers to nothing from then on and must
  // not be used after the click.
  std::weak_ptr<Node> left = button.weak_from_this();
  note(box, On::click, "box");  // the path was fixed, and kept alive, before the first call
  top.click(50, 50);
  EXPECT_EQ(log, "first leaves2 box ");
  // The ground and the node made while the button was leaving.
  EXPECT_EQ(box.children().size(), 2u);
  EXPECT_TRUE(left.expired());
}

TEST_F(Events, TheTargetIsTheTopmostThingThatTakesThePointer) {
  Node& cover = box.make<Node>();
  Node& inner = cover.make<Node>();
  Put(inner).rect({0, 0, 100, 300}, 0, 0);  // not seen, yet it takes taps
  EXPECT_EQ(top.under(50, 50), &inner);
  // The cover now answers for its children.
  cover.mouseChildren = false;
  EXPECT_EQ(top.under(50, 50), &cover);
  // Below 150 the cover is cut away, so the ground shows through to the pointer.
  cover.mask = Box{0, 0, 100, 150};
  EXPECT_EQ(top.under(50, 250), &ground);
  cover.mouseEnabled = false;  // both off: taps fall through
  EXPECT_EQ(top.under(50, 50), &button);
  EXPECT_TRUE(cover.hits(50, 250));  // its bounds are asked without the pointer
  EXPECT_EQ(top.under(50, 150), nullptr);
}

TEST_F(Events, AContainerIsEnteredOnceHoweverThePointerMovesInside) {
  note(box, On::over, "in");
  note(box, On::out, "out");
  // Button, ground and button again are all inside the box; only the gap at 150 is outside it.
  for (int y : {50, 250, 50, 150}) top.move(50, y);
  EXPECT_EQ(log, "in out ");
}

TEST_F(Events, ADragKeepsItsGrabAndItsLimitsAndIsNoTap) {
  // Twice the size, so 20 units on the stage are 10 for the button.
  box.scaleX = box.scaleY = 2;
  button.on(On::press, [&](Event&) { top.drag(button, {0, 0, 40, 0}); });
  button.on(On::click, [&](Event& e) { log += e.tap() ? "tap " : e.longPress() ? "long " : "drag "; });
  top.press(10, 10);
  top.move(30, 90);
  // (30 - 10) / 2 = 10. The 80 units down are held at 0, because the limits have no height.
  EXPECT_EQ(button.x, 10);
  EXPECT_EQ(button.y, 0);
  top.move(500, 10);
  // Would be 245 without the limit.
  EXPECT_EQ(button.x, 40);
  top.release(110, 10);
  // The drag ended with the release, so this moves nothing.
  top.move(10, 10);
  EXPECT_EQ(button.x, 40);
  // The button now covers 80 to 280 on the stage. A tap may last 499 ms and stray 19 units; at 500
  // ms it is a long press.
  top.press(110, 10);
  top.advance(499);
  top.release(129, 10);
  top.press(110, 10);
  top.advance(500);
  top.release(110, 10);
  EXPECT_EQ(log, "drag tap long ");
}

TEST_F(Events, AFingerThatRestsIsTheRightButton) {
  note(button, On::click, "click");
  note(top, On::back, "back");
  const auto rest = [&] {
    top.press(50, 50);
    top.advance(500);
    top.release(50, 50);
  };
  // Without touch a long rest is an ordinary click.
  rest();
  top.touch = true;
  top.click(50, 50);
  rest();
  top.press(50, 50);
  // A second finger turns the press into neither a click nor a step back.
  top.pinch(2);
  top.release(50, 50);
  button.on(On::hold, [](Event& e) { e.taken = true; });
  rest();
  EXPECT_EQ(log, "click click back ") << "what takes a long press is not stepped back from";
}

TEST_F(Events, AMaskedChildCountsAsFarAsItsMask) {
  ground.mask = Box{0, 0, 100, 250};
  // The ground ends at 300 but is cut at 250. Its own bounds, asked next, take no notice of its
  // mask.
  EXPECT_EQ(box.bounds().h, 250);
  EXPECT_EQ(ground.bounds().h, 100);
}

TEST_F(Events, AShapeIsHitWithinItsBoxAndDrawnWithinItsMask) {
  auto& island = layer.make<Shape>(Shape::oval, 400, 200, 0x3366CC);
  // The corner lies outside the oval but inside its box.
  EXPECT_TRUE(island.hits(5, 5));
  island.effect = {Effect::flat, 0xFFCC00};
  island.mask = Box{0, 0, 400, 90};
  settle();
  EXPECT_EQ(pixel(200, 50), 0xFFCC00u);  // over the ground, which is at the left
  EXPECT_NE(pixel(200, 95), 0xFFCC00u);
}
