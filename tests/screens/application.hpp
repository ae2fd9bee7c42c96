#pragma once
#include <gmock/gmock.h>

#include <sstream>

#include "base/files.hpp"
#include "base/folders.hpp"
#include "screens/map/main_game.hpp"
#include "screens/map/map.hpp"
#include "screens/start/play.hpp"
#include "store/story.hpp"

// The application without a display, over a data folder that stays when it is started again.
class ApplicationTest : public testing::Test {
 protected:
  TemporaryFolder data;
  Launch launch{.storageRoot = data.path()};
  std::optional<Play> play;

  ApplicationTest() { setStorageRoot(data.path()); }

  void start() { play.emplace(launch, stage::Size{640, 360}); }
  void startAtCover() {
    start();
    ASSERT_TRUE(plays("skip"));
  }
  void startAs(const std::string& faction) {
    start();
    ASSERT_TRUE(plays("start " + faction));
  }
  testing::AssertionResult plays(const std::string& lines) {
    std::istringstream script(lines);
    play->driver.settle();
    return play->driver.play(script, "line") ? testing::AssertionSuccess()
                                             : testing::AssertionFailure() << play->driver.why();
  }
  bool reads(const std::string& words) {
    play->host.stage().advance(50);
    return play->driver.reads(words);
  }
  // The map over a realm of the test's own, which must outlive it.
  void openRealm(StoryInfo& story) {
    global().myMember.GameHelp = 0;  // its card would take some of the taps
    openMap({&story, [](auto*) {}}, false);
    ASSERT_TRUE(plays("gone 加载地图\nwait 300"));
  }
  static PlayedGame game() { return myMainGame()->played(); }
  static StoryInfo& story() { return game().story(); }
  static City cityNamed(const std::string& name) {
    return story().cities.where([&](City city) { return city.Name() == name; }).at(0);
  }
  static std::size_t windows() { return global().winContainer.children().size(); }
  static std::string logged() { return readFile(logFile()).value_or(""); }
};

// The application with nothing on its stage: for a window that the test opens itself.
class BareStageTest : public ApplicationTest {
 protected:
  void SetUp() override {
    startAtCover();
    global().openningContainer.removeAll();
  }
};
