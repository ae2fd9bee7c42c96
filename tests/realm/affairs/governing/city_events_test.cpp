#include "realm/affairs/governing/city_events.hpp"

#include <map>

#include "base/lists.hpp"
#include "realm/affairs/governing/ancestral_halls.hpp"
#include "realm/affairs/governing/city_finances.hpp"
#include "realm/affairs/governing/two_cities.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/common/ledgers.hpp"
#include "store/turn_state.hpp"

namespace {

using namespace cityEvent;

struct CityEvents : TwoCities {
  CityEventRow& blank(Id event) { return story.reference.city_event.add({.ID = event, .Event = "灾"}); }

  // How often each event comes in that many rounds of the present date.
  std::map<std::string, int> tally(int rounds) {
    std::map<std::string, int> counts;
    for (int round = 0; round < rounds; ++round) {
      setValues(home, 900, 900);
      home.edit().EventID = calm;
      setCityEvent(home);
      ++counts[home->EventID.text()];
    }
    return counts;
  }
};

TEST_F(CityEvents, GovernorHousesAndPhysiciansSoftenALossButNeverUndoIt) {
  governor("XIAO", home, R"({"Control": 100})");
  home.edit().JianZhu = 300;
  home.edit().YiXue = 200;
  CityEventRow& row = blank(storm);
  row.MinZhong = 0.8, row.NongYe = 0.95, row.ZhiAn = 1.2, row.People = 0.5;
  updateEvent(home, storm);
  EXPECT_EQ((std::array<double, 5>{home->MinZhong, home->NongYe, home->ZhiAn, home->GongYe, home->People}),
            (std::array<double, 5>{475, 495, 600, 500, 65000}));
  EXPECT_THAT(home->YiXue, between(205, 209));
  EXPECT_THAT(notes(), testing::ElementsAre("C1发生风暴，百姓受灾，民众团结救灾，城市文明有所增加。"));
}

TEST_F(CityEvents, TheLotMindsSeasonTechnologyAndFeastDays) {
  home.edit().Events = {locusts};
  turnTo(8);
  EXPECT_THAT(tally(1000), testing::ElementsAre(testing::Key("E2"), testing::Pair("E21", between(70, 130)),
                                                testing::Pair("E7", between(140, 220))));
  turnTo(5);
  EXPECT_THAT(tally(200), testing::ElementsAre(testing::Key("E2")));
  turnTo(9);
  home.edit().TechnologyID = {"T7"_id};
  EXPECT_THAT(tally(200), testing::ElementsAre(testing::Key("E2")));

  removeEvent(home, locusts);
  turnTo(5);
  EXPECT_THAT(tally(2000), testing::ElementsAre(testing::Key("E2"))) << "an emptied list does not allow them all";
  addEvent(abroad, greatMine);
  EXPECT_TRUE(abroad->Events.empty()) << "nor does an addition narrow them";
}

TEST_F(CityEvents, ACityAtWarDrawsNothingButTakesWhatSpreadsToIt) {
  home.edit().EventID = war;
  setCityEvent(home);
  EXPECT_EQ(home->EventID, war);
  home.edit().TechnologyID = {"T101"_id};
  story.turn.objCityStatus[home->ID] = plague;
  setCityEvent(home);
  EXPECT_EQ(home->EventID, plague);
}

TEST_F(CityEvents, ARichHarvestFillsTheFactionsGranary) {
  updateEvent(home, harvest);
  EXPECT_GT(han->Food, 100000);
  EXPECT_EQ(getBookedFood(story, foodAccount::event), han->Food - 100000);
}

TEST_F(CityEvents, AFloodTakesSomeFieldsOfAPoorlyBuiltCityAndItsHallsHelp) {
  for (int i = 0; i < 100; ++i) facility("F" + std::to_string(i), home, "L315"_id);
  const City workshop = facility("W", home, "L101"_id), hall = facility("H", home, "L600"_id);
  hall.edit().extra.money = 10;
  refreshMoney2AncestralHall(hall);
  updateEvent(home, flood);
  const auto ruins = [&] { return filtered(getAttachedCity(home), [](City place) { return !place->LookID; }).size(); };
  const std::size_t lost = ruins();
  EXPECT_THAT(lost, between(10, 38));
  EXPECT_EQ(workshop->LookID, "L101"_id);
  EXPECT_EQ(home->extra.money, 6);

  setValues(home, 999, 999);
  home.edit().extra.money = 10000;
  updateEvent(home, flood);
  EXPECT_EQ(ruins(), lost);
  EXPECT_EQ(hall->extra.money, 6);
  refreshMoney2City(hall);
  EXPECT_EQ(home->extra.money, 10006) << "in the next month it has all";
}

TEST_F(CityEvents, ARiotDrivesALawlessCitysLordOutIfHeHasSomewhereToGo) {
  blank(riot);
  const Hero xiao = governor("XIAO", home), captive = officer("CAPTIVE", abroad);
  const Army guard = army("A1", officer("FAN", home));
  bePrisoner(captive, han->ID, home->ID);
  home.edit().ZhiAn = 50, home.edit().MinZhong = 49;
  updateEvent(home, riot);
  EXPECT_EQ(home->InfluenceID, han->ID);

  const City refuge = city("C3", han);
  home.edit().MinZhong = 50;
  updateEvent(home, riot);
  EXPECT_EQ(home->InfluenceID, han->ID);
  home.edit().MinZhong = 49;
  updateEvent(home, riot);
  EXPECT_FALSE(home->InfluenceID);
  for (Id position : {xiao->Position, captive->Position, guard->Position}) EXPECT_EQ(position, refuge->ID);
  EXPECT_EQ(xiao->InfluenceID, han->ID);
  EXPECT_EQ(story.developments.size(), 1u);
}

}  // namespace
