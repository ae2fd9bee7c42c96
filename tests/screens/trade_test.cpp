/*
 * Plays the two ways of trading through their forms: a trading office in the capital that buys,
 * sells and escorts, and a border market that orders from abroad. Each script fills a form,
 * confirms it and waits for the answer, and the story's business records and actions show what was
 * really entered.
 */
#include "application.hpp"
#include "realm/affairs/governing/buildings.hpp"
#include "realm/affairs/governing/slots.hpp"
#include "realm/affairs/trade/trading_house.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/faction/faction.hpp"
#include "screens/map/affairs.hpp"
#include "store/actions.hpp"

namespace {

struct TradeWindows : ApplicationTest {
  // Five of the first good that the form's field offers.
  static std::string takeGoods(const std::string& field) {
    // Down and Return choose the first good, 5 and Return its amount. The caller still has to
    // confirm the form.
    return "tap " + field + "\nkey Down\nkey Return\nkey 5\nkey Return\ntap 完成\n";
  }
};

TEST_F(TradeWindows, ATradingOfficeOfTheCapitalBuysSellsAndEscorts) {
  startAs("Z1");
  const City capital = getCapital(story().player());
  const Id look = "L2449"_id;
  // Raising the building relies on the capital having one slot for it and being large enough, so
  // this is checked first.
  ASSERT_TRUE(std::ranges::count(getCitySlots(capital), look) == 1 && hasGrownFor(capital, look));
  showCityAffair(raiseBuilding(capital, look), game());

  ASSERT_TRUE(plays("tap purchase\n" + takeGoods("field1") + "key Return\nuntil 货物已送入咸阳\nkey Return"));
  ASSERT_TRUE(plays("tap sale\n" + takeGoods("field1") + "key Return\nuntil 货物已售出\nkey Return"));
  ASSERT_TRUE(plays("tap escort\n" + takeGoods("field2") + "key Return\nuntil 货物已起运\nkey Return"));
  // An escort under way rules out a second one, and a repeated purchase leads to the records. Only
  // the first purchase and the sale count, hence the 2 below.
  ASSERT_TRUE(plays("tap escort\nuntil 已有押送任务。\nkey Return"));
  ASSERT_TRUE(plays("tap purchase\nuntil 是否查看交易记录？\nkey Return\nuntil 无盐氏\ntap tab2\nuntil 上季纳税"));
  EXPECT_EQ(getInfluenceBusinessRecord(story().player()).size(), 2u);
}

TEST_F(TradeWindows, ABorderMarketOrdersFromAbroadAndCallsItOff) {
  startAs("Z4");
  showCityAffair(story().cities["C791"_id], game());
  ASSERT_TRUE(
      plays("wait 500\nkey Return\n" + takeGoods("field2") + "tap 每月\nkey Return\nuntil 货到付钱。\nkey Return"));
  // The monthly order stays in the story as one action, which calling it off must remove.
  EXPECT_EQ(getAction2Style(story(), actionStyle::borderTrade).size(), 1u);
  ASSERT_TRUE(plays("tap 订单\nkey Down\ntap 终止\nuntil 即将终止\nkey Return\nuntil 此事已终止。"));
  EXPECT_TRUE(getAction2Style(story(), actionStyle::borderTrade).empty());
}

}  // namespace
