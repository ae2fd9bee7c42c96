#pragma once
#include "screens/application.hpp"
#include "screens/map/main_game.hpp"
#include "support/small_realm.hpp"

// The map screen over a small realm, on a stage of 1024 x 576: half a dot a map point.
class MapTest : public ApplicationTest {
 protected:
  SmallRealm realm;
  StoryInfo& story = realm.story;
  const Influence han = realm.player("Z1"), chu = realm.faction("Z2");
  const City capital = realm.city("C1", han, R"({"Name": "南郑", "PositionX": 3200, "PositionY": 3200})");
  const City foreign = realm.city("C2", chu, R"({"Name": "彭城", "PositionX": 3840, "PositionY": 3008})");
  const Hero king = realm.ruler("H1", capital), rival = realm.ruler("H2", foreign);

  ~MapTest() override { play.reset(); }

  Army fieldArmy(std::string_view id, City home, MapPoint point) {
    const Hero leader = realm.officer(fmt::format("H{}", id), home);
    return realm.army(id, leader,
                      fmt::format(R"({{"Name": "{}军", "Position": "", "isOut": 1, "ArmyX": {}, "ArmyY": {}}})", id,
                                  point.x, point.y));
  }
  void open() {
    play.emplace(launch, stage::Size{1024, 576});
    story.config->MapX = story.config->MapY = 3200;
    openRealm(story);
  }
  // Puts away unread what a turn has brought, which the next one waits for.
  void skipNews() {
    while (!myMainGame()->mayEndTurn()) {
      global().infoContainer.removeAll();
      global().winContainer.removeAll();
      play->host.stage().advance(16);
    }
  }
  const Camera& camera() { return myMainGame()->scene().view().camera(); }
  // The line of a script that taps a point of the map.
  std::string tapAt(MapPoint point) {
    const stage::Box seen = camera().seen();
    return fmt::format("tapat {} {}\n", (point.x - seen.x) * camera().scale(), (point.y - seen.y) * camera().scale());
  }
};
