#include <fmt/format.h>

#include "processes.hpp"
#include "store/news.hpp"

using Dispatch = Processes;

TEST_F(Dispatch, AProcessActsOnItsLastDayAndOneWithoutDaysOnItsFirst) {
  const char* booty = R"({"target_city": "C1", "influence": "HAN", "money": 5})";
  const Action later = start(actionStyle::plunderedMoney, 10, booty);
  start(actionStyle::plunderedMoney, 0, booty);
  const Action unknown = start("R3"_id, 4, booty);
  pass(9);
  EXPECT_EQ(capital->extra.money, 5);
  pass(1);
  EXPECT_EQ(capital->extra.money, 10);
  EXPECT_FALSE(later);
  EXPECT_TRUE(unknown);
  EXPECT_EQ(unknown->Days, 4);
}

TEST_F(Dispatch, EveryStyleWithoutContentEndsQuietly) {
  for (const char* content : {"", "{}", "[1, 2", R"({"city": 7, "hero": [], "influence": "GONE", "army": {"a": 1}})"})
    for (Id style : getActionStyles())
      for (const double days : {0, 31}) {
        SCOPED_TRACE(style.text() + content);
        const Action action = start(style, days, content);
        pass(31);
        EXPECT_FALSE(action);
        deleteAction(action);
      }
  EXPECT_TRUE(story.news.arrInformation.empty());
  EXPECT_TRUE(story.news.arrMutingInfo.empty());
  EXPECT_EQ(story.cities.size(), 2u);
  EXPECT_EQ(han->Money, 100000);
}

TEST_F(Dispatch, AbsurdNumbersLeaveTheRealmInOrder) {
  const Hero agent = officer("H1", capital);
  army("A1", officer("H2", capital), R"({"isOut": 1})");
  for (const char* number : {"1e308", "-1e308"})
    for (Id style : getActionStyles()) {
      std::string content = R"({"city": "C1", "target_city": "C1", "return_city": "C1", "from": "C1", "citys": ["C1"],
        "influence": "HAN", "target_influence": "CHU", "hero": "H1", "army": "A1", "area": "PX", "type": 0, "mode": 1,
        "speciality": ["木材"], "map_matrix": "木", "path": [{"x": 2e9, "y": -2e9}], "rescue": [{"index": 9, "style": "B002"}])";
      for (const char* key : {"money", "total", "people", "days", "rest", "count", "armycount", "interest", "food",
                              "last_days", "map_index", "rounds", "times"})
        content += fmt::format(R"(, "{}": {})", key, number);
      const Action action = start(style, 30, content + "}");
      pass(31);
      deleteAction(action);
    }
  for (const std::vector<News>& notes : {story.news.arrMutingInfo, story.news.arrEnermyInfo})
    for (const News& note : notes) EXPECT_EQ(note.content.find("nan"), std::string::npos) << note.content;
  EXPECT_EQ(story.config->MapMatrix.find_first_not_of("0123456789"), std::string::npos);
  EXPECT_TRUE(story.cities[agent->Position] || story.heroArmies.first(agent->ID));
}
