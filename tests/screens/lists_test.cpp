#include <fmt/format.h>

#include "application.hpp"
#include "realm/affairs/actions/building_site.hpp"
#include "realm/affairs/actions/express_way.hpp"
#include "realm/affairs/actions/minting.hpp"
#include "realm/affairs/actions/travel.hpp"
#include "realm/affairs/treasury/income.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "screens/factions/faction_information.hpp"
#include "screens/lists/ledger_lines.hpp"
#include "screens/map/main_game.hpp"
#include "screens/officers/hero_details.hpp"
#include "store/actions.hpp"
#include "store/check.hpp"
#include "store/officers.hpp"

namespace {

struct Lists : ApplicationTest {};
struct EveryList : Lists, testing::WithParamInterface<std::string> {};

TEST_P(EveryList, ShowsEveryTabAndLeavesTheGameAsItWas) {
  constexpr std::pair<const char*, int> keysAndTabs[] = {{"F1", 5}, {"F2", 5}, {"1", 1},  {"2", 1}, {"3", 1}, {"4", 2},
                                                         {"5", 3},  {"6", 1},  {"7", 1},  {"8", 3}, {"Q", 5}, {"F3", 4},
                                                         {"F4", 1}, {"F5", 3}, {"F6", 5}, {"F7", 4}};
  startAs(GetParam());
  ASSERT_TRUE(plays("rounds 1"));
  const std::string before = checksum(story());
  for (const auto& [key, tabs] : keysAndTabs) {
    ASSERT_TRUE(plays(std::string("key ") + key));
    for (int tab = 1; tab < tabs; ++tab) ASSERT_TRUE(plays("key Right")) << key;
    EXPECT_GT(windows(), 0u) << key;
    ASSERT_TRUE(plays("key Escape"));
  }
  openHeroDetails(getAllHero(story()));
  ASSERT_TRUE(plays("key 2\nkey 3\nkey 4\nkey 5\nkey 6\nkey 7\nkey Left\nkey 1"));
  EXPECT_EQ(checksum(story()), before);
}

INSTANTIATE_TEST_SUITE_P(LargestFactionAndWatcher, EveryList, testing::Values("Z1", "GOD"));

TEST_F(Lists, TheLedgersAccountForWhatTheTreasuryGainedAndLost) {
  startAs("Z36");
  for (int round = 0; round < 4; ++round) {
    const double money = story().player()->Money, food = story().player()->Food;
    ASSERT_TRUE(plays("rounds 1"));
    constexpr double fractions = 50;  // the treasury rounds up, the ledgers down
    EXPECT_NEAR(getBalance(getMoneyLines(story())), story().player()->Money - money, fractions) << round;
    EXPECT_NEAR(getBalance(getFoodLines(story())), story().player()->Food - food, fractions) << round;
  }
}

TEST_F(Lists, TheTaxForecastCountsOnlyWhatTheCitiesCanPay) {
  startAs("Z36");
  for (City city : getInfluenceCity(story().player())) city.edit().extra.money = 0;
  cityNamed("睢阳").edit().extra.money = 777;
  EXPECT_TRUE(plays("key F1\ntap 每月预计\nuntil 777"));
}

TEST_F(Lists, TheForecastLeadsToTheWagesAndFollowsTheirCut) {
  startAs("Z36");
  const double before = getInfluenceWages(story().player());
  ASSERT_TRUE(plays("key F1\ntap 每月预计\ntap 工钱\nkey Return\ntap 全境减薪\nkey Escape"));
  const double wages = getInfluenceWages(story().player());
  EXPECT_LT(wages, before);
  EXPECT_TRUE(plays(fmt::format("until {:.2f}万", wages / 10000)));
}

TEST_F(Lists, WorksAndMintsShowWhatIsRunning) {
  startAs("Z36");
  const Id player = story().player()->ID, city = cityNamed("睢阳")->ID;
  addAction(story(), actionStyle::minting, 23, encode(Minting{.influence = player, .city = city, .money = 456}));
  const Id way = story().reference.city_station2.begin()->ID;
  addAction(story(), actionStyle::expressWay, 321, encode(ExpressWayWork{.influence = player, .way = way}));
  for (Id builder : {player, "Z1"_id}) {  // a building site names its team alone
    const Id team = getInfluenceArmy(story().influences[builder]).at(0)->ID;
    addAction(story(), actionStyle::newPlace, 40, encode(BuildingOrder{.army = team}));
  }
  EXPECT_TRUE(plays("key 3\nuntil 余23天\nuntil 456\nkey Escape"));
  EXPECT_TRUE(plays("key 5\ntap 驰道\ntap 进度\nuntil 余321天\ntap 在建\nuntil 合计 2项"));
}

TEST_F(Lists, AJourneyIsListedForItsOwnFactionOnly) {
  startAs("Z36");
  const Hero own = getInfluenceHero(story().player()).back();
  const Hero foreign = getInfluenceHero(story().influences["Z1"_id]).back();
  for (Hero hero : {own, foreign}) setHeroMove2CityAction(hero, cityNamed("丹水")->ID, cityNamed("睢阳")->ID, 17);
  ASSERT_TRUE(plays("key 6\nuntil " + own.FullName() + "\nuntil 睢阳\nuntil 17\nuntil 合计 1人"));
}

TEST_F(Lists, OnlyAReportWithAPlaceLeadsToTheMap) {
  startAs("Z36");
  addPlayerInfo(story(), {.content = "无处可寻"});
  addPlayerInfo(story(), {.content = "城下告急", .point = cityNamed("睢阳").point()});
  ASSERT_TRUE(plays("key Q\nuntil 战报 2\nkey M"));
  EXPECT_GT(windows(), 0u);
  ASSERT_TRUE(plays("key Down\nkey M"));
  EXPECT_EQ(windows(), 0u);
}

TEST_F(Lists, OfAFactionThatIsOnlyShownTheMapAloneTakesTaps) {
  startAs("Z36");
  openInfluenceInformation(story().player(), false);
  ASSERT_TRUE(plays("wait 200\nkey M\nkey C\ntap 曹参军"));
  ASSERT_EQ(windows(), 1u);

  // The dot of the capital is the first thing that is put on the map.
  const stage::Node& map = *global().winContainer.children()[0]->children().back()->find("content")->children()[0];
  const stage::Node& dot = *map.children().at(0)->children().at(0);
  const stage::Box pixels = dot.toStage(dot.own());
  ASSERT_TRUE(plays("tapat " + std::to_string(int(pixels.middleX())) + " " + std::to_string(int(pixels.middleY()))));
  EXPECT_EQ(windows(), 0u);
}

}  // namespace
