/*
 * Checks how an order is filled in, refused, paid for and carried out, first on the draft alone
 * and then through the form on a stage. Both use one sample form, whose command says why an order
 * is impossible, what it costs and what it does. A draft settles its fields from first to last, as
 * later ones depend on what earlier ones hold. Orders that get as far as being applied are
 * collected in a list, so an empty list proves that nothing was done.
 */
#include "screens/application.hpp"
#include "screens/orders/order_draft.hpp"
#include "support/small_realm.hpp"

namespace {

using testing::ElementsAre;

/// Raising men under a leader and perhaps a second, at two taels a man.
struct Levy {
  SmallRealm realm;
  const Influence han = realm.player("Z1", R"({"Money": 1000, "Food": 50})");
  const City city = realm.city("C1", han);
  const Hero cao = realm.officer("H1", city, R"({"FamilyName": "曹", "Name": "参", "ArmyCount": 900})");
  const Hero fan = realm.officer("H2", city, R"({"FamilyName": "樊", "Name": "哙", "ArmyCount": 300})");
  const Id spears{"长枪"};
  std::vector<Hero> idle{cao, fan};
  std::vector<Order> given;

  OrderForm form{
      .title = "募兵",
      .command = {
          .why = [](const Order& order) { return order.switches[0] ? "不可急行。" : ""; },
          .price = [](const Order& order) { return Price{.money = 2 * order.amounts[0], .goods = order.goods}; },
          .apply =
              [this](Order& order) {
                given.push_back(order);
                return "募兵已毕。";
              }},
      .fields = {
          {.kind = OrderField::officers, .label = "主将", .offer = [this](const Order&) { return choicesOf(idle); }},
          {.kind = OrderField::officers,
           .label = "副将",
           .least = 0,
           .offer =
               [this](const Order& order) {
                 std::vector<Hero> others = idle;
                 std::erase(others, order.heroes[0]);
                 return choicesOf(others);
               }},
          {.kind = OrderField::amount,
           .label = "人数",
           .limits = [](const Order& order) { return Limits{order.heroes[0]->ArmyCount}; }},
          {.kind = OrderField::toggle, .label = "急行"}}};
};

class Drafts : public testing::Test, protected Levy {};

TEST_F(Drafts, LaterFieldsLoseWhatTheyNoLongerOffer) {
  OrderDraft draft(form, {.city = city, .heroes = {cao, fan}, .targets = {"A1"_id}, .amounts = {800}});
  EXPECT_THAT(draft.order().heroes, ElementsAre(cao, fan));
  draft.change(0, [&](FieldValue& value) { value.ids = {fan->ID}; });
  // The new leader may not be his own deputy, so the second place falls empty but is kept, as
  // Hero().
  EXPECT_THAT(draft.order().heroes, ElementsAre(fan, Hero()));
  // The limit follows the leader: 800 men are cut to the 300 that the new one has.
  EXPECT_EQ(draft.order().amounts[0], 300);
  // No field of the form deals with targets, so what was handed in stays untouched.
  EXPECT_THAT(draft.order().targets, ElementsAre("A1"_id));
}

TEST_F(Drafts, TheOnlyChoiceFillsItselfAndRefusalsComeInTheirOrder) {
  idle.clear();
  OrderDraft draft(form, {.city = city, .switches = {true}});
  EXPECT_EQ(draft.refusal(), "暂无合适的人选。");
  idle = {cao, fan};
  // The list was changed behind the draft's back; settle() makes it look at the offers again.
  draft.settle();
  EXPECT_EQ(draft.refusal(), "请选择人选。");
  idle = {cao};
  draft.settle();
  EXPECT_EQ(draft.refusal(), "请输入数量。");
  // 501 men cost 1002 of the 1000 in the treasury, yet the command's own reason is given before
  // the lack of money.
  draft.change(2, [](FieldValue& value) { value.amount = 501; });
  EXPECT_EQ(draft.refusal(), "不可急行。");
  draft.change(3, [](FieldValue& value) { value.on = false; });
  EXPECT_EQ(draft.refusal(), "金钱不足。");
  // 500 men cost exactly 1000: spending the last coin is allowed.
  draft.change(2, [](FieldValue& value) { value.amount = 500; });
  EXPECT_EQ(draft.refusal(), "");
}

// Skips the draft and calls carryOut directly, which has to check the price by itself. Food is
// refused at 51 with 50 in store.
TEST_F(Drafts, WhatCannotBePaidIsNotApplied) {
  Order order{.city = city};
  order.goods.add(spears, 1);
  EXPECT_EQ(carryOut(form.command, order).text, "长枪资源不足。");
  form.command.price = [](const Order&) { return Price{.food = 51}; };
  EXPECT_EQ(carryOut(form.command, order).text, "军粮不足。");
  EXPECT_TRUE(given.empty());
}

// Base classes are destroyed in reverse order, so the realm in Levy would go before the stage;
// hence the reset in TearDown.
class Forms : public BareStageTest, protected Levy {
 protected:
  void TearDown() override { play.reset(); }  // before the realm that its windows read
};

TEST_F(Forms, ARefusalKeepsTheFormAndSuccessRefreshesClosesAndReports) {
  std::size_t openAtRefresh = 0;
  openCommand(form, {.city = city}, [&] { openAtRefresh = windows(); });
  ASSERT_TRUE(plays("key Return\nuntil 请选择人选。\nkey Return\ntap field1\ntap 曹参\nkey Return"));
  // The most is the leader's 900 men, at 1800. The refusal leaves the form as it was, so the
  // amount can be lowered to 470 men for 940.
  ASSERT_TRUE(plays("key 3\ntap 最大\nkey Return\nuntil 1800两（不足）\nkey Return\nuntil 金钱不足。\nkey Return"));
  ASSERT_TRUE(plays("tap field3_slider\ntap field3_more\nwheel 1\nuntil 940两\ntap 确定\nuntil 募兵已毕。"));
  ASSERT_EQ(given.size(), 1u);
  EXPECT_EQ(given[0].amounts[0], 470);
  // The refresh runs while the form is still open; only then does it close, and the report comes
  // up without a window of its own.
  EXPECT_EQ(openAtRefresh, 1u);
  EXPECT_EQ(windows(), 0u);
  EXPECT_TRUE(reads("曹参"));
}

TEST_F(Forms, WhatCannotBeUndoneIsAskedFirstAndCheckedAgain) {
  form.confirms = [](const Order& order) { return order.heroes[0].FullName(); };
  openCommand(form, {.city = city, .heroes = {fan}, .amounts = {100}});
  ASSERT_TRUE(plays("key Return\nuntil 主公，即将募兵【樊哙】，是否执行？\nkey N\nkey Return\nuntil 是否执行"));
  // The money goes while the question is on the screen, so the check made before asking no longer
  // holds and must be repeated after the yes.
  han.edit().Money = 0;
  ASSERT_TRUE(plays("key Return\nuntil 金钱不足。"));
  EXPECT_TRUE(given.empty());
}

TEST_F(Forms, OptionsListsGoodsAndNamesReachTheOrder) {
  Stock stock;
  stock.add(spears, 40);
  stock.add(Id("铁甲"), 9);
  // Each function keeps its own copy of the choices, as it is called long after the temporary list
  // is gone.
  const auto offering = [](Choices choices) { return [choices](const Order&) { return choices; }; };
  form.command.price = {};
  form.fields = {{.kind = OrderField::option,
                  .label = "方式",
                  .offer = offering({{.text = "赦囚", .dead = "无囚。"}, {.text = "招募"}, {.text = "征发"}})},
                 {.kind = OrderField::list,
                  .label = "去处",
                  .most = 2,
                  .offer = offering({{"C7"_id, "宛"}, {"C8"_id, "沛"}, {"C9"_id, "丰"}})},
                 {.kind = OrderField::goods, .label = "装备", .offer = offering(choicesOf(realm.story, stock))},
                 {.kind = OrderField::text, .label = "军名", .most = 3}};
  openCommand(form, {.city = city});
  // A dead choice can be seen but not taken: the tap gives its reason and the earlier pick stays.
  ASSERT_TRUE(plays("tap 征发\ntap 赦囚\nuntil 无囚。\nkey Return"));
  ASSERT_TRUE(plays("key 2\ntap 丰\ntap 宛\ntap 沛\nkey Return\nuntil 最多可选2项\nkey Return"));
  ASSERT_TRUE(plays("key 3\ntap 长枪\nkey 2\nkey 5\nkey Return\ntap 铁甲\nuntil 最多可选1种\nkey Return\ntap 完成"));
  ASSERT_TRUE(plays("key 4\ntype 虎贲左军\nkey Return\nkey Return\nuntil 募兵已毕。"));
  ASSERT_EQ(given.size(), 1u);
  // Counted from 0 with the dead choice included, so the third is 2.
  EXPECT_EQ(given[0].options[0], 2);
  // In the order of the taps, not of the offer. The third tap was over the limit of two and
  // changed nothing.
  EXPECT_THAT(given[0].targets, ElementsAre("C9"_id, "C7"_id));
  EXPECT_EQ(given[0].goods.count(spears), 25);
  // The limit of 3 counts characters, not bytes; the fourth is dropped without a refusal.
  EXPECT_EQ(given[0].text, "虎贲左");
}

}  // namespace
