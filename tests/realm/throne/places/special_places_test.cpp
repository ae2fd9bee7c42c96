#include <gmock/gmock.h>

#include "realm/affairs/governing/courses.hpp"
#include "realm/throne/city/demolition.hpp"
#include "realm/throne/places/academy_orders.hpp"
#include "realm/throne/places/building_events.hpp"
#include "realm/throne/places/granary_office.hpp"
#include "realm/throne/places/towns.hpp"
#include "realm/world/city/building_style.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/goods/stocks.hpp"
#include "support/two_realms.hpp"

namespace {

struct SpecialPlaces : TwoRealms {
  const City capital = place("C1", han, R"({"Name": "阳翟", "ArmyCount": 3000, "EventID": "E2"})");
  const Hero lord = ruler("H1", capital);

  void setEvents(const std::vector<std::pair<std::string, std::string>>& termsAndGains) {
    auto& events = story.reference.city_building_events;
    events.removeIf([](const BuildingEventRow&) { return true; });
    int number = 0;
    for (const auto& [terms, gains] : termsAndGains)
      events.add({.ID = Id(fmt::format("E{}", ++number)), .Condition = {terms}, .Effect = {gains}});
  }
  City farmhouse() {
    const auto styles = getAllCityBuildingStyle2Type();
    const int look = std::ranges::find(styles, buildingStyle::farming, &BuildingStyle::code)->looks.front();
    return facility("C5", capital, Id(fmt::format("L{}", look)), R"({"People": 100})");
  }
};

TEST_F(SpecialPlaces, ATownSubmitsToMoreStrengthThanItHasPeopleAndMayEndItsLord) {
  army("A1", lord, R"({"ArmyCount": "1000,0,0,0,0"})");
  const double strength = 3000 + 1000 + 1334;
  const City town = place("C2", chu, R"({"LookID": "L9", "ArmyCount": 0})");
  ruler("H2", town);
  town.People(strength);
  EXPECT_EQ(carryOut(TownAbsorption{chu, place("C3", {}, R"({"LookID": "L10"})")}).text,
            "请先占领郡主城【阳翟】，才能收归本城");
  EXPECT_FALSE(carryOut(TownAbsorption{han, town}).done);
  EXPECT_EQ(whyNotGoverned(town, han, "执行措施"), "请先占领郡主城并收归本城，才能执行措施。");

  town.People(strength - 1);
  ASSERT_TRUE(carryOut(TownAbsorption{han, town}).done);
  EXPECT_EQ(town.influence(), han);
  EXPECT_FALSE(chu);
  EXPECT_EQ(whyNotGoverned(town, han, "执行措施"), "");
  capital.InfluenceID({});
  EXPECT_EQ(whyNotGoverned(town, han, "执行措施"), "请先占领郡主城【阳翟】并收归【C2】后，才能执行措施。");
}

TEST_F(SpecialPlaces, EachTownSendsOneLevyAtATime) {
  const City town = place("C2", han, R"({"LookID": "L9", "People": 9000})"),
             other = place("C3", han, R"({"LookID": "L9"})");
  EXPECT_FALSE(carryOut(CorveeLevy{town, capital, 901}).done);
  EXPECT_EQ(carryOut(CorveeLevy{town, place("C4", chu), 900}).text, "两地须同属我方。");
  ASSERT_TRUE(carryOut(CorveeLevy{town, capital, 900}).done);
  EXPECT_EQ(town->MinZhong, 490);
  EXPECT_EQ(carryOut(CorveeLevy{town, capital, 1}).text, "民夫已在途中。");
  EXPECT_TRUE(carryOut(CorveeLevy{other, capital, 1}).done);
}

TEST_F(SpecialPlaces, ATeacherHoldsOnePostAndACourseEndsWhenChosenAgain) {
  const City academy = place("C2", han, R"({"LookID": "L38"})");
  const Hero scholar = officer("H2", academy);
  setAcademyStaff(academy, AcademyPost::head, scholar);
  setAcademyStaff(academy, AcademyPost::master, scholar);
  EXPECT_FALSE(academy.Leader());
  setAcademyStaff(academy, AcademyPost::doctor, scholar);
  EXPECT_FALSE(getAcademyStaff(academy, AcademyPost::master));
  EXPECT_EQ(getAcademyStaff(academy, AcademyPost::doctor), scholar);

  chooseCourse(academy, 7);
  EXPECT_EQ(getLackSpecialityCount2City(academy, Id("纸张")),
            40 * std::ceil(std::sqrt(getHeroCount2Learning(academy))));
  chooseCourse(academy, 7);
  EXPECT_EQ(academy->extra.learning_type, 0);
  EXPECT_TRUE(academy->extra.learning_resource.empty());
  EXPECT_FALSE(carryOut(EducationPromotion{academy, {place("C3", chu)}}).done) << "nobody pays for another's schools";
}

TEST_F(SpecialPlaces, ABuildingOffersItsFittingEventsInTurnAndTheirTermsAreKept) {
  setEvents(
      {{R"({"scene": "S2", "event": "E3"})", ""},
       {R"({"scene": "S2", "event": "E2", "money_cost": 500, "food_cost": 20, "resource_cost": {"牛肉": 3, "盐": 0}})",
        R"({"food_add": 70, "worker_add": 5, "resource_add": {"粟米": 9}, "nonggeng_add": 2})"},
       {R"({"scene": "S2", "event": "E2"})", ""}});
  const City building = farmhouse();
  setCitySpeciality2Name(capital, Id("牛肉"), 3);
  han.edit().Money = 499;
  han.edit().Food = 20;
  if (getBuildingEvent(building)) story.config->GameRound += 1;
  EXPECT_EQ(getBuildingEvent(building), nullptr) << "the one whose turn it is costs too much";
  han.edit().Money = 500;
  han.edit().Food = 19;
  EXPECT_EQ(getBuildingEvent(building), nullptr);
  han.edit().Food = 20;
  setCitySpeciality2Name(capital, Id("牛肉"), -1);
  EXPECT_EQ(getBuildingEvent(building), nullptr);
  setCitySpeciality2Name(capital, Id("牛肉"), 1);
  const BuildingEventRow* event = getBuildingEvent(building);
  ASSERT_NE(event, nullptr);

  EXPECT_EQ(activeEvent(building, *event).content, "（粮食＋70，工匠＋5，粟米＋9，农耕＋2）");
  EXPECT_EQ(han->Money, 0);
  EXPECT_EQ(han->Food, 70);
  EXPECT_EQ(building->People, 105);
  EXPECT_EQ(capital->NongGeng, 102);
  EXPECT_EQ(getCitySpeciality(capital).names(), std::vector{Id("粟米")});
}

TEST_F(SpecialPlaces, DemolishingABuildingStrandsNobodyWithinIt) {
  const City outer = farmhouse(), inner = facility("C6", capital, "L101"_id),
             innermost = facility("C7", capital, "L102"_id);
  inner.edit().extra.upper_city = outer->ID;
  innermost.edit().extra.upper_city = inner->ID;
  const Hero guest = officer("H2", innermost);
  ASSERT_TRUE(carryOut(BuildingDemolition{outer}).done);
  EXPECT_FALSE(innermost);
  EXPECT_EQ(guest->Position, capital->ID);
}

TEST_F(SpecialPlaces, AGranaryOfficeTakesWhatFitsOnceAMonth) {
  const City office = facility("C5", capital, "L2342"_id, R"({"Area": 100, "People": 1000, "LevelID": "L3"})");
  const double food = han->Food;
  EXPECT_FALSE(carryOut(ReserveMove{office, true, 875}).done);
  ASSERT_TRUE(carryOut(ReserveMove{office, true, 300}).done);
  EXPECT_EQ(getReserveText(office), "300·34.32%");
  EXPECT_EQ(carryOut(ReserveMove{office, false, 1}).text, "本旬已经执行【存入粮食】或【取出粮食】。");

  office.edit().extra.food_business = 0;
  story.updateRound(1);
  EXPECT_EQ(carryOut(ReserveMove{office, false, 1}).text, "【取出粮食】只能在每月上旬执行。");
  story.updateRound(2);
  EXPECT_FALSE(carryOut(ReserveMove{office, false, 301}).done);
  ASSERT_TRUE(carryOut(ReserveMove{office, false, 100}).done);
  EXPECT_EQ(han->Food, food - 200);
  EXPECT_EQ(office->extra.city_capacity_record.back().f, -100);
  EXPECT_EQ(office->extra.city_capacity_record.back().rf, 200);

  const double money = han->Money;
  office.edit().extra.influence_money = 70;
  ASSERT_TRUE(carryOut(BuildingDemolition{office}).done);
  EXPECT_EQ(han->Food, food);
  EXPECT_EQ(han->Money, money + 70);
  EXPECT_EQ(office->extra.influence_food, 0);
}

}  // namespace
