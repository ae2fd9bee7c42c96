#include "realm/world/faction/reign.hpp"

#include <gtest/gtest.h>

#include "support/small_realm.hpp"

TEST(Reign, TheHighestFactionOfTheCultureNamesTheYears) {
  SmallRealm realm;
  realm.ruler("H1", realm.city("C1", realm.player("Z1", R"({"ReignTitle": "僭号"})")));
  realm.faction("Z2", R"({"StyleID": "S1", "CultureID": "C2", "ReignTitle": "胡历"})");
  realm.faction("Z3", R"({"StyleID": "S2", "ReignTitle": "建安", "ReignTitleTime": 1000,
    "Content": {"reign_title": [{"title": "初平", "round": 900}]}})");
  const std::pair<int, const char*> cases[] = {{1000, "建安元年"},   {1036, "建安元年"},     {1037, "建安二年"},
                                               {1740, "建安廿一年"}, {9000, "建安九十九年"}, {999, "初平三年"},
                                               {899, "二四年"}};
  for (const auto& [round, year] : cases) EXPECT_EQ(getYear2ReignTitle(realm.story, round), year);
}
