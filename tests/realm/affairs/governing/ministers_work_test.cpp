#include "realm/affairs/governing/ministers_work.hpp"

#include <fmt/format.h>

#include "realm/affairs/governing/two_cities.hpp"
#include "realm/world/goods/codes.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/offices/ministers.hpp"

namespace {

struct MinistersWork : TwoCities {
  const Hero xiao = officer("XIAO", home);

  // Gives his power.
  double appoint(Ministry ministry, std::vector<int> commands) {
    Minister& post = han.edit().extra.counsellor_assistant[static_cast<std::size_t>(ministry) - 1];
    post.hero = xiao->ID;
    post.command = std::move(commands);
    return getPower2InfluenceAssistant(han, ministry);
  }

  void work(int month, int part) {
    turnTo(month, part);
    for (City city : story.cities.all()) refreshInfluenceAssistantEffect(city);
  }
};

TEST_F(MinistersWork, ACommandActsOnItsDayInThePlayersCitiesOfItsKind) {
  const City village = place("V", han, R"({"LookID": "L10"})");
  const double power = appoint(Ministry::people, {1});
  for (int part = 0; part < roundsPerMonth; ++part) work(0, part);
  EXPECT_EQ(home->MinSheng, 500 + power);
  EXPECT_EQ(home->MinZhong + village->MinSheng + abroad->MinSheng, 1500);
  EXPECT_THAT(notes(), testing::ElementsAre(fmt::format("【民政卿 · 张XIAO】使C1的民生增加{}。", power)));
}

TEST_F(MinistersWork, AStyleOfGoodsGrowsWithItsStock) {
  const Id wine = good("WINE", goodsStyle::drink, 1, 1), rice = good("RICE", goodsStyle::staples, 1, 1);
  for (Id name : {wine, rice}) setCitySpeciality2Name(home, name, 1000);
  const double gain = std::ceil(5 * std::sqrt(appoint(Ministry::food, {4})));
  work(0, 1);
  EXPECT_EQ(getCitySpecialityCount2Name(home, wine), 1000 + gain);
  EXPECT_EQ(getCitySpecialityCount2Name(home, rice), 1000);
  EXPECT_THAT(notes(), testing::ElementsAre(testing::EndsWith(fmt::format("各种佳酿生产总共增加了{}件。", gain))));
}

TEST_F(MinistersWork, OverflowingGoodsButNoArmsGoToMarketInOddMonths) {
  const Id wine = good("WINE", goodsStyle::drink, 1, 1), swords = good("SWORDS", goodsStyle::weapons, 1, 1);
  for (Id name : {wine, swords}) setCitySpeciality2Name(home, name, 99999);
  appoint(Ministry::markets, {8, 9});
  for (int month = 0; month < 2; ++month) work(month, 1);
  EXPECT_EQ(getCityStoreCount2Name(home, wine), 1000);
  EXPECT_EQ(getCitySpecialityCount2Name(home, wine), 98999);
  EXPECT_THAT(home->extra.business_speciality, testing::ElementsAre(wine));
}

TEST_F(MinistersWork, AMarketIsStockedInTheNewCitiesAlone) {
  place("N", han, R"({"LookID": "L2", "CultureID": "C21"})");
  place("O", han, R"({"LookID": "L2"})");
  appoint(Ministry::markets, {2});
  work(0, 1);
  EXPECT_THAT(notes(), testing::ElementsAre(testing::EndsWith("将城镇N的市场上安排了商品。")));
}

TEST_F(MinistersWork, TheRichAreLedBetweenCapitalAndCountryWithoutLoss) {
  const City town = place("T", han, R"({"LookID": "L9"})"), port = place("P", han, R"({"LookID": "L8"})");
  const double power = appoint(Ministry::finance, {1, 3, 4});
  town.edit().extra.money = 10001;
  port.edit().extra.money = 5000000;
  home.edit().extra.money = 10000000;
  work(0, 1);
  EXPECT_EQ(home->extra.money, 10010001);
  work(0, 2);
  EXPECT_EQ(port->extra.money, 5000000 + power * 5000);
  EXPECT_EQ(home->extra.money + town->extra.money + port->extra.money, 15010001);
}

}  // namespace
