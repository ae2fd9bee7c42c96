#include <gtest/gtest.h>

#include "base/lists.hpp"
#include "processes.hpp"
#include "realm/affairs/actions/engineering.hpp"
#include "realm/affairs/works/effects.hpp"
#include "realm/world/city/neighbours.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/common/game_rules.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/ways/grid.hpp"
#include "realm/world/ways/routes.hpp"
#include "store/actions.hpp"
#include "store/check.hpp"
#include "store/kinds.hpp"
#include "store/news.hpp"
#include "store/turn_state.hpp"
#include "support/scenario.hpp"

namespace {

struct OpenedWay : Extra {
  struct Stretch : Extra {
    int start_index = 0;
    std::string matrix;
    static void fields(Fields& f) { f("start_index", &Stretch::start_index), f("matrix", &Stretch::matrix); }
  } new_matrix;
  struct Sides : Extra {
    std::vector<Id> city_a, city_b;
    static void fields(Fields& f) { f("city_a", &Sides::city_a), f("city_b", &Sides::city_b); }
  } block_city;
  static void fields(Fields& f) { f("new_matrix", &OpenedWay::new_matrix), f("block_city", &OpenedWay::block_city); }
};

class GreatWorks : public Processes {
 public:
  Action startWork(double days, bool isRunning, std::string effect) {
    story.reference.city_engineering.add(
        {.ID = "X1"_id, .CityID = "C1"_id, .Name = "灵渠", .Effect = {std::move(effect)}});
    return addAction(story, actionStyle::engineering, days,
                     encode(EngineeringWork{"C1"_id, "HAN"_id, 1.0 * isRunning}));
  }
  void defineWall(std::string effect) { story.reference.city_engineering.edit("CC"_id)->Effect = {std::move(effect)}; }

  const Id timber{"木材"};
};

TEST_F(GreatWorks, AWorkCountsOnlyPaidDaysAndEndsWithItsCity) {
  const Action work = startWork(20, false, "");
  pass(10);
  EXPECT_EQ(work->Days, 20);
  work.Content(encode(EngineeringWork{"C1"_id, "HAN"_id, 1}));
  pass(5);
  EXPECT_EQ(work->Days, 15);
  capital.InfluenceID(chu->ID);
  pass(1);
  EXPECT_FALSE(work);
  EXPECT_FALSE(isEngineeringDone(capital));
}

TEST_F(GreatWorks, AFinishedWorkChangesLandAndPlaces) {
  story.config->MapMatrix.replace(1010, 2, "00");
  story.map.add({.ID = 7, .MapPath = "old"});
  capital.edit().extra.engineering_manager = king->ID;
  const Action work = startWork(0, false, R"({
    "new_matrix": {"start_index": 3, "matrix": "434"}, "map": {"7": "canal"},
    "block_city": {"city_a": ["C1", "GONE"], "city_b": ["C2"]}, "speciality": {"木材": 40},
    "edit_city": [{"id": "GONE"}, {"id": "C2", "name": "湘源", "x": 1200, "x_add": 16, "people_add": 500, "area_add": 7,
                   "level_id": "L7", "speciality_add": ["稻米", "无此物"]}],
    "new_city": [{"cityid": "C2", "name": "漕驿", "x": 640, "y": 640, "lookid": "L2", "people": 9000000, "armycount": 300,
                  "armystyle": "B002,B009", "junshi": 777, "add_speciality": ["丝绸"], "city_speciality": {"木材": 5}}]})");
  pass(1);

  EXPECT_FALSE(work);
  EXPECT_EQ(capital->extra.city_engineering, "X1"_id);
  EXPECT_FALSE(capital->extra.engineering_manager);
  EXPECT_EQ(lastMessage().content, "灵渠的工程已完成。获得特产【木材】40份、新建据点【漕驿】");
  EXPECT_TRUE(story.turn.isRefreshMap);
  EXPECT_EQ(story.config->MapMatrix.substr(2, 5), "24342");
  EXPECT_EQ(story.config->MapMatrix.substr(1010, 2), "20") << "only the cell under the new place opens";
  EXPECT_EQ(story.map.begin()->MapPath, "canal");
  EXPECT_EQ(capital->extra.block_city, std::vector{"C2"_id});
  EXPECT_EQ(getCitySpecialityCount2Name(capital, timber), 40);

  ASSERT_TRUE(foreign) << "a new place never replaces one of its ID";
  EXPECT_EQ(foreign.Name(), "湘源");
  EXPECT_EQ(foreign->PositionX, 1216);
  EXPECT_EQ(foreign->People, 100500);
  EXPECT_EQ(foreign->LevelID, "L7"_id);
  EXPECT_EQ(foreign->extra.city_speciality, std::vector{Id("稻米")});

  const City founded = story.influenceCities.of(han->ID).back();
  EXPECT_EQ(founded.Name(), "漕驿");
  EXPECT_EQ(founded->AreaID, "PX"_id);
  EXPECT_EQ(founded->People, founded.peopleCap());
  EXPECT_EQ(founded->ArmyStyle, (std::vector{"B002"_id, "B009"_id}));
  EXPECT_EQ(founded->JunShi, 777);
  EXPECT_TRUE(founded->YiXue >= 100 && founded->YiXue <= 300);
  EXPECT_EQ(getCitySpecialityCount2Name(founded, timber), 5);
  EXPECT_TRUE(isNearCity(capital, founded->ID));
}

TEST_F(GreatWorks, ThePatchForThisWidthOfMapDecidesAlone) {
  const std::pair<const char*, const char*> cases[] = {
      {R"([{"width": 50, "start_index": 0, "matrix": "5"}, {"width": 100, "start_index": 1, "matrix": "6"}])", "26"},
      {R"([{"width": 100, "start_index": 9999, "matrix": "55"}, {"width": 100, "start_index": 0, "matrix": "6"}])",
       "22"},
      {R"([{"width": 100, "matrix": "55"}])", "22"}};
  for (const auto& [patches, beginning] : cases) {
    story.config->MapMatrix.assign(10000, terrain::land);
    defineWall(std::string(R"({"new_matrix": )") + patches + "}");
    run(actionStyle::greatWall, R"({"influence": "HAN"})");
    EXPECT_EQ(story.config->MapMatrix, beginning + std::string(9998, terrain::land)) << patches;
  }
}

TEST_F(GreatWorks, TheWallWaitsForEveryInstalment) {
  defineWall("");
  const City onTheWall = city("C842", han);
  setCitySpeciality2Name(capital, timber, 25);
  const Action wall = start(actionStyle::greatWall, 25,
                            R"({"influence": "HAN", "money": 100, "food": 7, "speciality": {"木材": 10, "砖块": 0}})");
  pass(25);
  EXPECT_EQ(wall->Days, 10) << "the third instalment lacks timber";
  EXPECT_EQ(han->Money, 99800);
  EXPECT_EQ(han->Food, 99986);
  EXPECT_EQ(capital->extra.money, 200);
  EXPECT_EQ(getBookedMoney(story, moneyAccount::influenceBuilding), -200);
  EXPECT_FALSE(isGreatWall(story));

  setCitySpeciality2Name(capital, timber, 5);
  pass(10);
  EXPECT_FALSE(wall);
  EXPECT_TRUE(isGreatWall(story));
  EXPECT_TRUE(contains(story.config->rules.express_way, "YD10"_id));
  EXPECT_FALSE(contains(story.config->rules.express_way, "YD01"_id));
  EXPECT_EQ(onTheWall->NormalSoldier, 6000);
  EXPECT_NEAR(onTheWall->People, 114400, 1102);
  EXPECT_NEAR(capital->People, 104000, 1000);
  EXPECT_EQ(foreign->People, 100000);
  EXPECT_EQ(lastMessage().content, "长城已修建完成。");
}

TEST_F(GreatWorks, ARoadRaisesTheEndsThatTheBuilderHolds) {
  story.reference.city_station2.add(
      {.ID = "W1"_id,
       .Name = "直道",
       .Start = "C1"_id,
       .End = "C2"_id,
       .Effect = {
           R"({"new_city": [{"cityid": "C9", "name": "驿", "lookid": "N119", "areaid": "P1", "x": 700, "y": 700}]})"}});
  run(actionStyle::expressWay, R"({"influence": "HAN", "way": "W1"})");
  EXPECT_EQ(story.config->rules.express_way, std::vector{"W1"_id});
  EXPECT_NEAR(capital->HangHai, 104, 1);
  EXPECT_EQ(foreign->HangHai, 100);
  EXPECT_EQ(story.cities["C9"_id]->AreaID, "PX"_id);
  EXPECT_EQ(lastMessage().content, "驰道【直道】已修建完成。新建据点【驿】");
}

TEST(ShippedWorks, AllCanBeFinishedWithoutLeavingALooseEnd) {
  const auto story = loadScenario();
  const Influence builder = story->influences["Z1"_id];
  const std::size_t places = story->cities.size();
  for (const EngineeringRow& work : story->reference.city_engineering) {
    const City site = story->cities[work.CityID ? work.CityID : "C001"_id];
    EXPECT_NE(applyWorkEffect(work.Effect, {builder, site, site->AreaID}), "") << work.Name;
  }
  for (const ExpressWayRow& way : story->reference.city_station2) applyWorkEffect(way.Effect, {builder});
  EXPECT_GT(story->cities.size(), places);
  EXPECT_EQ(describe(findLostReferences(*story)), "");
  for (City city : story->influenceCities.of(builder->ID)) EXPECT_TRUE(city->AreaID) << city.Name();
}

}  // namespace

TEST(ShippedWorks, RoutesFollowTheWaysThatTheyOpen) {
  for (const char* id : {"X110", "X120", "X137"}) {
    const auto story = loadScenario();
    const EngineeringRow& work = story->reference.city_engineering[Id(id)];
    const auto effect = decode<OpenedWay>(work.Effect);
    const City from = story->cities[effect.block_city.city_a.at(0)], to = story->cities[effect.block_city.city_b.at(0)];
    const auto leadsOverIt = [&] {
      return std::ranges::any_of(findPath2City(from, to), [&](MoveCell cell) {
        const int place = moveGrid(*story).indexOf(cell) - effect.new_matrix.start_index;
        return place >= 0 && place < std::ssize(effect.new_matrix.matrix);
      });
    };
    for (const Id player : {*from->InfluenceID, Id()}) {
      story->config->InfluenceID = player;
      EXPECT_FALSE(leadsOverIt()) << work.Name;
    }
    applyWorkEffect(work.Effect, {.builder = from.influence()});
    for (const Id player : {*from->InfluenceID, Id()}) {
      story->config->InfluenceID = player;
      EXPECT_TRUE(leadsOverIt()) << work.Name;
    }
  }
}
