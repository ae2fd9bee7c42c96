#include <fmt/format.h>
#include <gtest/gtest.h>

#include "processes.hpp"
#include "realm/affairs/actions/sedition.hpp"
#include "realm/affairs/computer/unrest.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/throne/officer/postings.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/officer/clan.hpp"
#include "realm/world/officer/estates.hpp"
#include "realm/world/offices/offices.hpp"
#include "store/news.hpp"

namespace {

using Disloyalty = Processes;

constexpr const char* caseAgainstH1 = R"({"hero": "H1", "influence": "HAN"})";

TEST_F(Disloyalty, ACorruptOfficialMovesTheCitysWealthIntoHisEstateEveryMonth) {
  const Hero culprit = officer("H1", capital);
  const double greed = std::sqrt(500 - getHeroValue2Corruption(han, culprit));
  capital.edit().extra.money = 20;
  for (Id crime : {actionStyle::embezzlement, actionStyle::landGrabbing, actionStyle::bullying})
    start(crime, 95, caseAgainstH1);
  pass(95);

  const Estate estate = getHero2CityExtraContent(culprit, capital->ID);
  EXPECT_EQ(estate.money, 20);
  EXPECT_EQ(capital->extra.money, 0);
  EXPECT_NEAR(estate.area, 4 * 25 * greed, 4 * 5 * greed + 4);
  EXPECT_EQ(capital->Area + estate.area, 100000);
  EXPECT_NEAR(estate.servant, 4 * greed, 0.8 * greed + 4);
  EXPECT_EQ(capital->People + estate.servant, 100000);
  for (double harmed : {capital->ShangYe, capital->NongYe, capital->MinZhong}) EXPECT_NEAR(harmed, 470, 10);
  EXPECT_EQ(story.actions.size(), 0u);
}

TEST_F(Disloyalty, TheRulersFamilyDoesNoHarmAndPrisonEndsACase) {
  const Hero culprit = officer("H1", capital);
  joinFamily(culprit, king->ID);
  start(actionStyle::landGrabbing, 360, caseAgainstH1);
  start(actionStyle::rebellionPlot, 360, caseAgainstH1);
  pass(35);
  EXPECT_EQ(capital->Area, 100000);
  bePrisoner(culprit, han->ID, capital->ID);
  pass(24);
  EXPECT_EQ(story.actions.size(), 2u);
  pass(1);
  EXPECT_EQ(story.actions.size(), 0u);
}

TEST_F(Disloyalty, ADismissalEndsACaseAtOnce) {
  const Hero culprit = officer("H1", capital);
  start(actionStyle::embezzlement, 95, caseAgainstH1);
  HeroFire{capital, {culprit}}.apply();
  EXPECT_EQ(story.actions.size(), 0u);
}

TEST_F(Disloyalty, TheSharperTheCounsellorTheMoreHeHearsOfASedition) {
  const City province = place("C3", han);
  const Hero governor = officer("H2", province);
  const Hero counsellor = officer("H3", capital, R"({"Friendly": 30})");
  officer("H1", capital, R"({"Friendly": 150})");
  province.LeaderID(governor->ID);
  han.edit().CounsellorID = counsellor->ID;
  king.Friendly(0);
  const std::pair<double, const char*> cases[] = {
      {20, ""},
      {21, "<font color='#FF0000'>中原</font>的城市有异动，具体情况有待查明。"},
      {54, "<font color='#FF0000'>C3</font>太守<font color='#00FF00'>张H2</font>，最近经常会面陌生人。"}};
  for (const auto& [wit, rumour] : cases) {
    counsellor.edit().baseIntelligence = counsellor.edit().baseKnowledge = wit;
    do {
      story.news = {};
      governor.Friendly(87);  // he cannot drift beyond 100, but the counsellor is alarmed
      run(actionStyle::sedition, caseAgainstH1);
    } while (governor->Friendly == 87);
    EXPECT_TRUE(governor->Friendly > 87 && governor->Friendly <= 100);
    EXPECT_EQ(lastNote(), rumour);
    EXPECT_TRUE(lastMessage().content.starts_with(rumour)) << "and the counsellor says what can be done";
  }
  EXPECT_EQ(lastQueued<news::Alert>(story).hero, counsellor->ID);
  han.edit().CounsellorID = governor->ID;
  governor.edit().baseIntelligence = governor.edit().baseKnowledge = 99;
  for (story.news = {}; story.news.arrInformation.empty(); run(actionStyle::sedition, caseAgainstH1))
    governor.Friendly(87);
  EXPECT_NE(lastQueued<news::Alert>(story).hero, governor->ID) << "nobody tells of his own treason";
  han.edit().CounsellorID = counsellor->ID;
  const Action plot = start(actionStyle::sedition, 90, caseAgainstH1);
  for (governor.Friendly(87); getKnownPlotters(han).empty() && plot->Days > 10; governor.Friendly(87)) pass(10);
  ASSERT_EQ(getKnownPlotters(han).size(), 1u);
  EXPECT_EQ(getKnownPlotters(han).front().hero, governor) << "he is remembered while the plot runs";
  governor.Friendly(king->Friendly);
  EXPECT_TRUE(getKnownPlotters(han).empty()) << "but not once he is won back";
}

TEST_F(Disloyalty, AStrangerOfMeritPlotsTheSoonerTheMoreHeHasToSayAgainstHisLord) {
  king.Friendly(0);
  king.edit().Credit = 50;
  const Hero friendOfMerit =
      officer("H1", capital, R"({"Friendly": 20, "Credit": 900, "PhotoPath": {"ambition": "A1"}})");
  const Hero stranger = officer("H2", capital, R"({"Friendly": 300, "Credit": 100, "PhotoPath": {"ambition": "A1"}})");
  const auto yearsUntilPlot = [&] {
    int seasons = 0;
    for (; story.actions.size() == 0; ++seasons) refreshUnrest(han);
    return seasons / 4.0;
  };
  EXPECT_EQ(getPretender(han).hero, stranger);
  EXPECT_EQ(getPretender(han).grievances, (std::vector{Grievance::weakRuler, Grievance::slighted}));
  EXPECT_LT(yearsUntilPlot(), 10);
  stranger.Friendly(50);
  EXPECT_FALSE(getPretender(han).hero) << "who has been drawn to his lord's side is no danger, like "
                                       << friendOfMerit.FullName();
}

TEST_F(Disloyalty, EachEstrangedGovernorRisesForHimselfAndCommandersJoinTheFirst) {
  const std::vector<City> provinces{place("C3", han), place("C4", han)};
  for (City city : provinces) city.LeaderID(officer("G" + city->ID.text(), city, R"({"Friendly": 200})")->ID);
  officer("H1", capital, R"({"Friendly": 150})");
  king.Friendly(0);
  std::vector<Army> armies;
  for (const char* id : {"A1", "A2", "A3", "A4", "A5", "A6", "A7", "A8"})  // about half of them listen
    armies.push_back(army(id, officer(id, capital, R"({"Friendly": 180})")));
  const auto haveRisen = [&] {
    return std::ranges::none_of(provinces, [this](City city) { return city.influence() == han; });
  };
  const Action plot = start(actionStyle::sedition, 300, caseAgainstH1);
  pass(200);
  EXPECT_FALSE(haveRisen()) << "without a counsellor nobody dares";

  han.edit().CounsellorID = officer("H3", capital, R"({"Friendly": 0, "Intelligence": 134, "Knowledge": 134})")->ID;
  for (Army army : armies) army.Leader().Friendly(180);
  for (City city : provinces) city.Leader().Friendly(200);
  while (!haveRisen() && plot) pass(daysPerRound);
  ASSERT_TRUE(haveRisen());
  for (City city : provinces) EXPECT_EQ(city.influence().Leader()->ID.text(), "G" + city->ID.text());
  std::vector<std::string> joined;
  for (Army army : armies) {
    if (army.influence() == han) continue;
    EXPECT_EQ(army.CityPosition().influence(), army.influence());
    EXPECT_EQ(army.Leader().influence(), army.influence());
    joined.push_back(army.Leader().FullName());
  }
  ASSERT_FALSE(joined.empty());
  const std::vector<Told> told = allTold(story);
  EXPECT_TRUE(std::ranges::any_of(told, [&](const Told& one) {
    return one.content.starts_with("主公，张GC") && one.content.ends_with("所统领的部队纷纷加入。");
  }));
}

TEST_F(Disloyalty, ALordOfTheComputerIsNotSafeFromPlotsBecauseNobodyTellsHimOfThem) {
  rival.Friendly(0);
  const City province = place("C3", chu);
  const Hero governor = officer("G3", province, R"({"Friendly": 200})");
  province.LeaderID(governor->ID);
  officer("H1", foreign, R"({"Friendly": 150})");
  const Action plot = start(actionStyle::sedition, 300, R"({"hero": "H1", "influence": "CHU"})");
  while (province.influence() == chu && plot) pass(daysPerRound);
  EXPECT_EQ(province.influence().Leader(), governor);
}

TEST_F(Disloyalty, ASupervisorIsEnrichedByHisCorruption) {
  const Hero supervisor = officer("H1", foreign);
  const struct {
    double corruption, money, houses, servants;
  } cases[] = {{15, 0, 0, 0}, {15.5, 15500, 1, 3}, {30, 30000, 3, 7}, {41, 41000, 7, 15}};
  for (const auto& [corruption, money, houses, servants] : cases) {
    supervisor.editEstate(capital->ID) = {};
    run(actionStyle::resourceSupervisor,
        fmt::format(R"({{"influence": "HAN", "hero": "H1", "area_id": "PX", "hero_corrupted": {}}})", corruption));
    const Estate estate = getHero2CityExtraContent(supervisor, capital->ID);
    EXPECT_EQ((std::array<double, 3>{estate.money, estate.house, estate.servant}),
              (std::array{money, houses, servants}));
  }
}

}  // namespace
