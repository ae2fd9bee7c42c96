#include "realm/throne/steward/annual_targets.hpp"

#include "realm/affairs/actions/corruption.hpp"
#include "realm/affairs/governing/two_cities.hpp"
#include "realm/throne/steward/counsellor_reports.hpp"
#include "realm/world/city/granary.hpp"
#include "realm/world/city/statistics.hpp"
#include "realm/world/common/action_styles.hpp"
#include "store/actions.hpp"
#include "store/kinds.hpp"
#include "support/told.hpp"

namespace {

struct YearsPlan : TwoCities {
  static constexpr int fedPeople = 2, treasury = 3, corruption = 4, revenue = 7;
  const Hero liu = ruler("LIU", home, R"({"Credit": 1000})");

  void setLevels(std::string_view digits) {
    for (int kind = 1; kind <= annualTargetCount; ++kind)
      setInfluenceAnnualTargetLevel(han, kind, TargetLevel(digits[kind - 1] - '0'));
  }
  news::TargetStanding standing(int kind) const { return getAnnualTargetStandings(han)[kind - 1]; }
  void endYear() {
    turnTo(11, 2);
    refreshInfluenceCounsellorFunction2Player(story);
  }
};

TEST_F(YearsPlan, ItsDifficultyIsTheMeanOfItsLevels) {
  const std::pair<const char*, int> plans[] = {{"0000000000000", 1}, {"3322211100000", 1}, {"2222222222222", 2},
                                               {"3333333322200", 2}, {"3333333330000", 2}, {"3333333333000", 3}};
  for (const auto& [levels, difficulty] : plans) {
    setLevels(levels);
    EXPECT_EQ(getMainLevel2InfluenceAnnualTarget(han), difficulty) << levels;
  }
}

TEST_F(YearsPlan, GrowthIsRoundedAndYearlyTotalsAreHeldAgainstTheYearBefore) {
  story.updateRound(-roundsPerYear);
  setCityData(home);
  setCityData2Value(home, &CityYear::fu, 1000);
  const double lastYear = standing(revenue).measure;
  turnTo(0, 1);
  setLevels("0010000000000");
  confirmAnnualTargets(han);
  EXPECT_EQ(standing(revenue).base, std::ceil(lastYear));
  EXPECT_FALSE(standing(revenue).isMet);
  han.edit().Money = 107499;
  EXPECT_FALSE(standing(treasury).isMet);
  home.edit().extra.money = 1;
  EXPECT_TRUE(standing(treasury).isMet);
}

TEST_F(YearsPlan, TheFedAreThoseWithFoodForFourHundredDays) {
  for (const double daysLeft : {399, 400}) {
    home.edit().extra.food = getFood2Days(home, daysLeft);
    confirmAnnualTargets(han);
    EXPECT_EQ(standing(fedPeople).base, daysLeft < 400 ? 0 : double(home->People));
  }
}

TEST_F(YearsPlan, OneMissedTargetFailsTheYearUnlessThePlanWasClosed) {
  confirmAnnualTargets(han);
  addAction(story, actionStyle::embezzlement, 90, encode(CorruptionCase{officer("THIEF", home)->ID, han->ID}));
  EXPECT_EQ(standing(corruption).measure, 50);
  endYear();
  const auto review = lastQueued<news::AnnualReview>(story);
  EXPECT_EQ(std::ranges::count(review.standings, false, &news::TargetStanding::isMet), 1);
  EXPECT_TRUE(review.treasures.empty());
  EXPECT_THAT(double(liu->Credit), between(880, 940));
  EXPECT_THAT(double(home->MinZhong), between(450, 470));

  stopAnnualTargets(han);
  endYear();
  ASSERT_EQ(getInfluenceAnnualTargetRecords(han).size(), 1u);
  EXPECT_EQ(getInfluenceAnnualTargetRecords(han)[0].d, 0);
}

TEST_F(YearsPlan, ARunOfHardYearsBringsItsOwnTreasures) {
  home.edit().extra.food = 10000000;
  setLevels("0333330333033");
  const struct {
    std::vector<TargetEntry> past;
    const char* first;
    std::size_t count;
  } cases[] = {{{}, "良臣玉带", 3},
               {{{1, "", 2, 1}}, "黄帛瑞书", 4},
               {{{2, "", 1, 1}, {1, "", 3, 1}}, "良臣玉带", 3},
               {{{1, "", 3, 0}, {2, "", 2, 1}, {3, "", 2, 1}}, "黄帛天篆", 5},
               {std::vector<TargetEntry>(6, {1, "", 2, 1}), "金石河图", 5},
               {std::vector<TargetEntry>(7, {1, "", 2, 1}), "良臣玉带", 3}};
  liu.father(officer("FATHER", home)->ID);
  setCityData(home);
  setCityData2Value(home, &CityYear::tre, 1);
  for (const auto& one : cases) {
    han.edit().extra.annual_target_record = one.past;
    const double people = home->People;
    endYear();
    const auto review = lastQueued<news::AnnualReview>(story);
    ASSERT_EQ(review.treasures.size(), one.count);
    EXPECT_EQ(story.items[review.treasures[0]]->Name, one.first);
    EXPECT_EQ(story.items[review.treasures.back()]->extra.skill.size(), 16u);
    EXPECT_THAT(home->People / people, between(1.01, 1.031));
  }
}

}  // namespace
