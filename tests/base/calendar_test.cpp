/*
 * Turns round numbers into dates, seasons, animals and eras and checks the turning points. A year
 * has 36 rounds, three to a month, and the round number divided by 36, rounded down, gives the
 * year.
 */
#include "base/calendar.hpp"

#include <gtest/gtest.h>

TEST(Calendar, CountsOnBothSidesOfOurEra) {
  // Round 156 is 4 * 36 + 12, so the fifth month of year 4 begins. Round -403 is -12 * 36 + 29,
  // the last third of the tenth month, twelve years before our era.
  const struct {
    int round;
    const char *date, *animal;
    int season;
  } cases[] = {{36, "1年一月上旬", "鸡", 4},      {39, "1年二月上旬", "鸡", 1},     {10, "1年四月中旬", "鸡", 1},
               {156, "4年五月上旬", "鼠", 2},     {-1, "前1年十二月下旬", "猴", 4}, {-36, "前1年一月上旬", "猴", 4},
               {-37, "前2年十二月下旬", "羊", 4}, {-403, "前12年十月下旬", "鸡", 3}};
  for (const auto& [round, date, animal, season] : cases) {
    EXPECT_EQ(dateText(round), date);
    EXPECT_EQ(getYear2Animal(round), animal) << date;
    EXPECT_EQ(getSeason(round), season) << date;
  }
  EXPECT_EQ(getChineseYear(-203), "前二零三");
}

TEST(Calendar, SeasonsBeginWithTheSecondMonth) {
  const std::pair<bool (Date::*)() const, std::vector<int>> cases[] = {
      {&Date::isFstRoundOfSeason, {3, 12, 21, 30}},
      {&Date::isFourthRoundOfSeason, {6, 15, 24, 33}},
      {&Date::isLastRoundOfSeason, {2, 11, 20, 29}},
      {&Date::isLastRoundOfYear, {35}},
      {&Date::isWinter, {0, 1, 2, 30, 31, 32, 33, 34, 35}}};
  // A year on each side of zero, because a remainder taken of a negative round would come out
  // negative.
  for (const int year : {-207, 200}) {
    for (const auto& [isDue, expected] : cases) {
      std::vector<int> rounds;
      for (int round = 0; round < roundsPerYear; ++round)
        if ((Date{year * roundsPerYear + round}.*isDue)()) rounds.push_back(round);
      EXPECT_EQ(rounds, expected) << year;
    }
  }
}

TEST(Calendar, KnowsTheEras) {
  // Both outer edges are tried from within and from without: -600 and 1600 have an era, -601 and
  // 1601 have none.
  const std::pair<int, const char*> cases[] = {{-601, ""},    {-600, "春秋"}, {-476, "战国"},
                                               {219, "秦汉"}, {1600, "明朝"}, {1601, ""}};
  for (const auto& [year, era] : cases) EXPECT_EQ(getStoryTime2(year), era);
}
