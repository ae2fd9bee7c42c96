// Moving over the map, and what it shows.
#include "art/map/sights.hpp"
#include "screens/map/map_fixture.hpp"
#include "screens/map/sheets/top_bar.hpp"

namespace {

using MapMoves = MapTest;

TEST(Camera, StaysOnTheMapAndKeepsItsMiddleWhileItZooms) {
  Camera camera(8000, 3000);
  camera.resize(2048, 1152, 1);
  camera.look({200, 2900});
  // The view is 2048 by 1152, so its middle keeps 1024 from the left edge and 576 from the lower
  // one: 3000 - 576 = 2424.
  EXPECT_EQ(camera.centre(), (MapPoint{1024, 2424}));
  camera.look({3000, 2000});
  // Zoom is held between .5 and 2. The 9 becomes 2, which halves the 2048 points seen to 1024, and
  // the middle stays where it was.
  camera.setZoom(9);
  camera.approach(1);
  EXPECT_EQ(camera.centre(), (MapPoint{3000, 2000}));
  EXPECT_EQ(camera.seen().w, 1024);
  camera.resize(2048, 2048, 1);
  camera.setZoom(0);
  camera.approach(1);
  // At zoom .5 the screen would show 4096 points of a map 3000 high, so there is no room to centre
  // it.
  EXPECT_EQ(camera.seen().y, 0) << "a map lower than the screen lies at its top";
  camera.resize(4096, 2304, 2);
  camera.setZoom(2);
  camera.approach(1);
  EXPECT_EQ(camera.seen().w, 1024) << "a denser screen zooms just as far";
  // The zoom is one divided by the mode, kept within the same bounds: 1 / .8 = 1.25, while 1 / .25
  // = 4 is cut to 2 and 1 / 4 is raised to .5. Mode 0 cannot be divided by and stands for 1.
  for (auto [mode, zoom] : {std::pair{0., 1.}, {.8, 1.25}, {.25, 2.}, {4., .5}}) EXPECT_EQ(originalZoom(mode), zoom);
}

TEST_F(MapMoves, ByKeysDraggingEdgesAndTheSmallMap) {
  open();
  // Puts the middle back to 3200, 3200 before each script, then rests the pointer away from the
  // edges and waits, so that a throw has run out before the offset is read.
  const auto moved = [this](const std::string& script) {
    setMapPosition3({3200, 3200});
    EXPECT_TRUE(plays(script + "\nhover 500 300\nwait 1500"));
    return MapPoint{std::round(camera().centre().x - 3200), std::round(camera().centre().y - 3200)};
  };
  EXPECT_EQ(moved("key Right\nkey D\nkey W"), (MapPoint{160, -80}));
  // A dot is two map points and the map follows the pointer: 30 dots to the left move the view 60
  // to the right, and 10 down move it 20 up.
  EXPECT_EQ(moved("drag 600 200 570 210"), (MapPoint{60, -20}));
  // The drag itself accounts for 400 * 2 = 800; what goes beyond it is the map gliding on after
  // the release.
  EXPECT_GT(moved("drag 900 200 500 200").x, 900) << "thrown";
  EXPECT_EQ(moved("hover 60 200\nwait 2000"), MapPoint{});
  EXPECT_NEAR(moved("hover 40 200\nwait 1400").x, -160, 15);
  EXPECT_EQ(moved("hover 500 20\nwait 1400"), MapPoint{}) << "on the top bar";
  EXPECT_LT(moved("hover 500 1\nwait 1400").y, -900) << "pushed against the edge";
  EXPECT_EQ(moved("right\ntap 取消\nkey Z\nwait 2000\nkey Z\nwait 300"), MapPoint{}) << "left there by a window";
  EXPECT_NEAR(moved("tapat 58 491").x, -1600, 30);
  EXPECT_NEAR(story.config->MapX, 1600, 30) << "a save opens here";
}

TEST_F(MapMoves, ZoomsByWheelAndPinchButNotUnderAMessage) {
  open();
  // The zoom is not reset between scripts, so each value builds on the one before: 1.3 * .5 = .65,
  // and the wheel then stops at the lower bound of .5.
  const auto zoomAfter = [this](const std::string& script) {
    EXPECT_TRUE(plays(script));
    return camera().zoom();
  };
  EXPECT_DOUBLE_EQ(zoomAfter("wheel 1 500 300"), 1.3);
  EXPECT_DOUBLE_EQ(zoomAfter("pinch 0.5"), .65);
  EXPECT_DOUBLE_EQ(zoomAfter("wheel -10"), .5);
  EXPECT_DOUBLE_EQ(zoomAfter("right\nwheel 1 500 200\npinch 2\ntap 取消"), .5);
  EXPECT_DOUBLE_EQ(zoomAfter("tap original_size"), 1);
}

TEST_F(MapMoves, NamesGiveWayToAnArmyThatStandsOnThem) {
  fieldArmy("A1", capital, {3200, 3328});
  open();
  for (const char* zoom : {"wait 500", "wheel -10 500 300\nwait 1000"}) {
    ASSERT_TRUE(plays(zoom));
    int shared = 0;
    // Walks down the line through city and army in steps of 4 map points and counts those where a
    // tap would find more than one thing.
    for (double y = 3250; y < 3450; y += 4) shared += myMainGame()->scene().itemsAt({3200, y}).size() > 1;
    EXPECT_EQ(shared, 0) << zoom;
  }
}

TEST_F(MapMoves, FindsTheBattleArmiesOneAfterTheOther) {
  const Army first = fieldArmy("A1", capital, {2048, 2048}), second = fieldArmy("A2", capital, {4096, 4096});
  fieldArmy("A3", foreign, {3072, 4096});
  open();
  // The third press comes back to the first army, and the army of the other faction is never
  // visited.
  for (Army army : {first, second, first}) {
    EXPECT_TRUE(plays("tap find_army"));
    EXPECT_EQ(camera().centre(), army.point());
  }
}

TEST(TopBar, WritesGreatAmountsShort) {
  // The unit changes just past each bound, not on it: 100000 is written in full, while 100001 /
  // 10000 gives 10.00.
  const std::pair<double, const char*> cases[] = {{0, "0 两"},
                                                  {100000, "100000 两"},
                                                  {100001, "10.00 万两"},
                                                  {123456, "12.35 万两"},
                                                  {1e9, "100000.00 万两"},
                                                  {1e9 + 1, "10.00 亿两"}};
  for (auto [amount, text] : cases)
    EXPECT_EQ(barAmount(amount, "两").number + " " + barAmount(amount, "两").unit, text);
}

TEST(MapLooks, FacingsTurnAtTheBoundsOfTheirSectors) {
  // Sectors are 45 degrees wide, so the first one ends at 22.5: {10, 4} lies at 21.8 and faces 0,
  // {10, 4.2} lies at 22.8 and faces 45. Angles grow from east towards larger y.
  const std::pair<MapPoint, int> cases[] = {{{10, 4}, 0},    {{10, 4.2}, 45}, {{0, 1}, 90}, {{-1, 0}, 180},
                                            {{-1, -1}, 225}, {{0, -1}, 270},  {{10, -4}, 0}};
  for (auto [way, heading] : cases) EXPECT_EQ(headingOf({}, way), heading) << way.x << ", " << way.y;
}

TEST_F(MapTest, PlatesTellDefendersWallsAndTroubles) {
  realm.army("A1", king);
  capital.edit().EventID = "E9"_id;
  capital.edit().extra.city_surround = 3;
  const art::map::Plate plate = plateOf(capital);
  EXPECT_EQ(plate.figure, "10000");
  EXPECT_NEAR(plate.gauge, .5, .011);
  std::vector<std::string> tags;
  for (const art::map::Tag& tag : plate.tags) tags.push_back(tag.words);
  // The order counts: siege, trouble, then garrison. A siege count of 3 reads as 30 days.
  EXPECT_THAT(tags, testing::ElementsAre("被围30天", "瘟疫", "驻军1"));
}

TEST_F(MapTest, EveryShippedLandmarkHasAPicture) {
  for (const ViewRow& view : story.reference.view)
    for (const std::string& path : {view.Path, view.Click.engineering.path})
      EXPECT_TRUE(path.empty() || art::map::findSight(path.substr(path.rfind('/') + 1))) << path;
}

}  // namespace
