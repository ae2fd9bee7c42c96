/*
 * Moves the stage's clock by hand and checks what runs within a frame, in which order, and when it
 * ends. Timers and tweens are tied to a node, as is a queued call that names one: after the node
 * has been removed their callbacks stay silent, even if they were due in that very frame.
 */
#include "stage/clip.hpp"
#include "stage/fixture.hpp"

using namespace stage;

using Time = StageTest;

TEST_F(Time, AFrameRunsTimersLoadsClipsNoticesAndTweensInThisOrder) {
  std::string log;
  auto& clip = layer.make<Clip>(2);
  clip.play();
  // A clip frame lasts 1000 / 36, about 28 ms: 20 ms leave the clip on frame 1, and the 16 ms
  // below carry it to frame 2.
  top.advance(20);  // the clip's next frame is due within the coming one
  top.clock.tween(clip, &Node::x, 100, .001, Ease::linear, [&] { log += "tween"; });
  clip.on(On::frame, [&](Event&) { log += clip.frame() == 2 && clip.x == 0 ? "clip notice " : "wrong "; });
  top.clock.later([&] { log += clip.frame() == 1 ? "load " : "wrong "; });
  top.clock.after(layer, 1, [&] {
    log += "timer ";
    top.clock.later([&] { log += "load asked by the timer "; });
  });
  top.advance(16);
  EXPECT_EQ(log, "timer load load asked by the timer clip notice tween");
}

TEST_F(Time, TweensBeginWhereTheValueIsReplaceEachOtherAndEndWithTheirNode) {
  auto& bar = layer.make<Node>();
  int ended = 0;
  top.clock.tween(bar, &Node::x, 100, 1, Ease::circInOut, [&] { ended += 1; });
  top.advance(500);
  EXPECT_NEAR(bar.x, 50, 5);
  double before = bar.x;
  top.clock.tween(bar, &Node::x, 0, 1, Ease::circIn, [&] { ended += 10; });
  top.advance(100);
  // After a tenth of the time circIn has covered 1 - sqrt(1 - 0.01), about 0.005 of the way, or
  // 0.25 of 50.
  EXPECT_NEAR(bar.x, before, 1);  // it starts slowly
  top.advance(1000);
  EXPECT_EQ(bar.x, 0);
  // The replaced tween is dropped without its callback, or the sum would be 11.
  EXPECT_EQ(ended, 10);
  top.clock.tween(bar, &Node::alpha, 0, 1, Ease::linear, [&] { ended += 100; });
  bar.remove();
  top.advance(2000);
  EXPECT_EQ(ended, 10);
}

TEST_F(Time, AnHourPassesInFramesAndTimersEndWithTheirOwner) {
  auto& clip = layer.make<Clip>(8);
  clip.play();
  int ticks = 0, fast = 0;
  top.clock.repeat(layer, 200, 11, [&] { ++ticks; });
  top.clock.every(clip, 1, [&] { ++fast; });  // at most once a frame
  top.advance(1000);
  EXPECT_EQ(ticks, 5);
  EXPECT_NEAR(fast, 60, 1);
  top.advance(3600000 - 1000);
  EXPECT_EQ(ticks, 11);
  // At 36 frames a second an hour has 129600 steps, a multiple of 8, so the clip is back on frame
  // 1.
  EXPECT_EQ(clip.frame(), 1 + 3600 * 36 % 8);
  clip.remove();
  int before = fast;
  top.advance(1000);
  EXPECT_EQ(fast, before);
}

TEST_F(Time, AClipKnowsTheChildrenOfItsFrameOnly) {
  auto& clip = layer.make<Clip>(3);
  clip.labels["last"] = 3;
  for (int frame : {1, 3}) {
    auto& child = clip.make<Node>();
    child.rename("light");
    child.firstFrame = child.lastFrame = frame;
  }
  Node* first = clip.child("light");
  clip.gotoAndStop(2);
  EXPECT_FALSE(clip.child("light"));
  clip.gotoAndStop("last");
  EXPECT_TRUE(clip.child("light"));
  EXPECT_NE(clip.child("light"), first);
  clip.gotoAndStop(4);
  EXPECT_EQ(clip.frame(), 3);
}

TEST_F(Time, NothingCallsBackAnOwnerThatLeftEarlierInTheSameFrame) {
  auto& first = layer.make<Node>();
  // The reference keeps the node in existence after its removal, so leaving the stage alone must
  // silence the callbacks.
  const Ref second = layer.make<Node>().shared_from_this();
  std::string log;
  top.clock.after(first, 1, [&] { second->remove(); });
  top.clock.after(*second, 1, [&] { log += "timer "; });
  top.clock.later(*second, [&] { log += "later "; });
  second->overhear(top, On::key, [&](Event&) { log += "key "; });
  top.key("A");
  top.advance(16);
  top.key("A");
  EXPECT_EQ(log, "key ");
}
