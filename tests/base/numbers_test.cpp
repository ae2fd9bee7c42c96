/*
 * Checks arithmetic, number texts and the random generator at their edges: negative, endless and
 * undefined input, the places where a unit changes, and empty or reversed ranges. The random tests
 * count many draws and compare the counts with what even chances would give.
 */
#include "base/numbers.hpp"

#include <gtest/gtest.h>

#include <map>

#include "base/number_text.hpp"
#include "base/random.hpp"

// The standard power function gives no number for -8 to the power of a third; here the real root
// -2 is expected.
TEST(Numbers, RootsAndPowersOfNegativeNumbersStayNumbers) {
  EXPECT_DOUBLE_EQ(getMathPow(-8, 1.0 / 3), -2);
  EXPECT_EQ(getMathPow(-3, 2), 9);
  EXPECT_EQ(getMathPow(-2, 3), -8);
  EXPECT_EQ(getMathPow(0, 0.5), 0);
  EXPECT_EQ(getMathSQRT(-4), 0);
  EXPECT_EQ(getMathSQRT(NAN), 0);
}

TEST(Numbers, BoundsHoldWhateverIsWritten) {
  // Every line goes on from the value the one before it left: 500.9 is cut to 500, NaN changes
  // nothing, and larger steps stop at 999 and at 1.
  Whole<1, 999> value = 500.9;
  EXPECT_EQ(value, 500);
  EXPECT_EQ(value = NAN, 500);
  EXPECT_EQ(value += 1e300, 999);
  EXPECT_EQ(value -= INFINITY, 1);
  EXPECT_EQ(toInt(1e300), 2147483647);
  EXPECT_EQ(toInt(-2.9), -2);
  EXPECT_EQ(toInt(NAN), 0);
}

TEST(Numbers, LargeOnesGetChineseUnits) {
  // A unit takes over only above 100000 of the smaller one: 100000 stays plain and 100001 becomes
  // 10.0万, while 1e9 is exactly 100000万 and only a larger number passes to 亿.
  const std::pair<double, const char*> cases[] = {
      {100000, "100000"},   {100001, "10.0万"}, {102500, "10.3万"},           {1e9, "100000.0万"}, {1.5e9, "15.0亿"},
      {1e13, "100000.0亿"}, {-123, "-123"},     {12945678901234, "12.0万亿"}, {0.25, "0.25"},      {-0.0, "0"}};
  for (const auto& [value, text] : cases) EXPECT_EQ(doNumber(value), text);
  EXPECT_EQ(doNumber(-250000, "两"), "-25.0万两");
  EXPECT_EQ(doNumber(1.5e9, "", NumberUnits::upToWan), "150000.0万");
  EXPECT_EQ(doNumber2Object(2e13, "石").unit, "亿石");
  EXPECT_EQ(doNumber2Object(-250000).number, "-250000");
}

TEST(Numbers, InWords) {
  // Below zero the word is that for zero, and above 999 it stays at 999.
  const std::pair<int, const char*> cases[] = {{-5, "零"},     {10, "十"},    {15, "十五"},    {23, "廿三"},
                                               {45, "四十五"}, {100, "一百"}, {105, "一百五"}, {1000, "九百九十九"}};
  for (const auto& [value, words] : cases) EXPECT_EQ(getChineseNumber(value), words);
}

TEST(Random, GivesThePublishedNumbersOfItsAlgorithm) {
  Random random{1234567};
  EXPECT_EQ(random.next(), 6457827717110365317u);
  EXPECT_EQ(random.next(), 3203168211198807973u);
}

TEST(Random, DrawsTheEndsOfARangeHalfAsOften) {
  Random random;
  std::map<double, int> counts;
  // Rounding a draw between -1 and 1 gives each end half a unit out of two, a quarter of 8000 or
  // 2000 draws, and leaves 4000 to the middle.
  for (int i = 0; i < 8000; ++i) ++counts[random.randomNumber(-1, 1)];
  EXPECT_EQ(counts.size(), 3u);
  EXPECT_NEAR(counts[-1], 2000, 150);
  EXPECT_NEAR(counts[1], 2000, 150);
  EXPECT_EQ(random.randomNumber(7, 3), 7);
}

TEST(Random, ShufflesIntoEveryOrderEquallyOften) {
  Random random;
  std::map<std::vector<int>, int> counts;
  // Three things have six orders, so each is due 2000 times. A careless shuffle favours some
  // orders by more than the 150 allowed.
  for (int i = 0; i < 12000; ++i) ++counts[random.randomSort(std::vector{1, 2, 3})];
  EXPECT_EQ(counts.size(), 6u);
  for (const auto& [order, count] : counts) EXPECT_NEAR(count, 2000, 150);
  EXPECT_TRUE(random.randomSort(std::vector<int>{}).empty());
  EXPECT_EQ(random.pick(std::vector<int>{}), 0);
}
