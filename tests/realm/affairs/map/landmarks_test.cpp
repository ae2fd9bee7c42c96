#include "realm/affairs/map/landmarks.hpp"

#include <gtest/gtest.h>

#include "realm/world/common/game_rules.hpp"
#include "store/json_rows.hpp"
#include "support/small_realm.hpp"

namespace {

class Landmarks : public testing::Test, protected SmallRealm {
 protected:
  // The only row of the table.
  void view(const std::string& columns) {
    story.reference.view.removeIf([](const ViewRow&) { return true; });
    ASSERT_EQ(addRow(story.reference.view, R"({"ID": "V1", "Path": "plain", )" + columns + "}"), "");
  }
  std::string look(bool fullView = true, std::uint64_t seed = 1) const {
    const std::vector<Landmark> all = getLandmarks(story, fullView, seed);
    return all.empty() ? "" : all.front().look;
  }
};

TEST_F(Landmarks, AreThereByClassChanceScenarioAndWhatThePlayerHasSeen) {
  player("Z1", R"({"Events": "E7"})");
  struct Case {
    const char* columns;
    bool inFullView, without;
  };
  for (const Case& c : {Case{R"("isShow": 0, "Probability": 100)", true, false},
                        {R"("isShow": 0)", false, false},
                        {R"("isShow": 1)", true, false},
                        {R"("isShow": 3)", true, true},
                        {R"("isShow": 4)", false, false},
                        {R"("isShow": 4, "Probability": 100)", true, true},
                        {R"("isShow": 2, "Click": {"no_show": ["TEST"]})", false, false},
                        {R"("isShow": 2, "Click": {"city_station2": "YD01"})", false, false},
                        {R"("isShow": 2, "Events": "E5,E7")", true, true},
                        {R"("isShow": 2, "Events": "E5")", false, false}}) {
    view(c.columns);
    EXPECT_EQ(look(true) == "plain", c.inFullView) << c.columns;
    EXPECT_EQ(look(false) == "plain", c.without) << c.columns;
  }

  view(R"("isShow": 0, "Probability": 30)");
  int there = 0;
  for (std::uint64_t seed = 0; seed < 1000; ++seed) there += look(true, seed) == "plain";
  EXPECT_NEAR(there, 300, 50);
}

TEST_F(Landmarks, FollowWhatIsBuiltAndWhatIsCleared) {
  const City town = city("C1", {}, R"({"LevelID": "L7"})");
  view(R"("isShow": 2, "Click": {"city_id": "C1",
          "engineering": {"city_id": "CC", "engineering": "CC", "path": "wall"},
          "engineering1": {"city_id": "YD01", "engineering": "YD01", "path": "road"},
          "engineering3": {"city_id": "C1", "engineering": "X101", "path": "dam"}})");
  EXPECT_EQ(getLandmarks(story, true, 1).at(0).level, 5);
  EXPECT_EQ(look(), "plain");
  setGreatWall(story, "CC"_id);
  EXPECT_EQ(look(), "wall");
  setExpressWay(story, "YD01"_id);
  EXPECT_EQ(look(), "road");
  town.edit().extra.city_engineering = "X101"_id;
  EXPECT_EQ(look(), "dam");
  setEliminateHarm(story, "V1"_id, "樊哙", story.round());
  EXPECT_EQ(look(), "");
}

}  // namespace
