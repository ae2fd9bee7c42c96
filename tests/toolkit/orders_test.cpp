/*
 * Checks orders from the form that describes them to the moment they are carried out. A form holds
 * an order and a row of fields bound to its members; a draft settles those fields, passes on
 * changes and names the first reason for refusal. The draft is tested without a screen, then the
 * same form is opened as a window and played by script. A sample order that raises men stands for
 * a real one and keeps a record of each time it is applied.
 */
#include "screens/application.hpp"
#include "support/small_realm.hpp"
#include "toolkit/global/changes.hpp"
#include "toolkit/orders/order_draft.hpp"

namespace {

using testing::ElementsAre;

// Raising men under a leader and perhaps a second, at two taels a man.
struct Raising {
  City city;
  // Where carried out orders are recorded. A test that assigns a whole new order without this
  // leaves it null, so it may ask the draft for refusals but must not get as far as apply().
  std::vector<Raising>* given;
  Hero leader, second;
  double men = 0;
  bool isHurried = false;
  int way = 0;
  std::vector<Id> goals;
  Stock gear;
  std::string name;

  // An empty text means no objection. Hurrying is forbidden here merely to have a rule that can be
  // broken at will.
  std::string why() const { return isHurried ? "不可急行。" : ""; }
  Price price() const { return {.money = 2 * men}; }
  std::string apply() const {
    // Records a copy, so later changes to the form can't alter what the test looks at.
    given->push_back(*this);
    return "募兵已毕。";
  }
};

struct Levy {
  SmallRealm realm;
  // With 1000 in money and two for each man, 500 men are the most that can be paid for.
  const Influence han = realm.player("Z1", R"({"Money": 1000, "Food": 50})");
  const City city = realm.city("C1", han);
  const Hero cao = realm.officer("H1", city, R"({"FamilyName": "曹", "Name": "参", "ArmyCount": 900})");
  const Hero fan = realm.officer("H2", city, R"({"FamilyName": "樊", "Name": "哙", "ArmyCount": 300})");
  std::vector<Hero> idle{cao, fan};
  std::vector<Raising> given;
  OrderForm form{"募兵"};
  // Refers to the order that the form keeps, so tests and fields work on the same one. The members
  // are built from top to bottom: the form and the record must stay above this line.
  Raising& order = form.fills(Raising{city, &given});

  // The fields, starting from what the order holds by now.
  OrderForm& withFields(int suggested = 0) {
    form.choice("主将", order.leader, [this] { return choicesOf(idle); }).suggests(suggested);
    // Asks for the leader each time it is called, so a new leader at once disappears from the
    // seconds on offer.
    const auto others = [this] { return choicesOf(filtered(idle, [&](Hero hero) { return hero != order.leader; })); };
    form.choice("副将", order.second, others).optional();
    form.amount("人数", order.men, [this] { return Limits{order.leader->ArmyCount}; });
    form.toggle("急行", order.isHurried);
    return form;
  }
};

class Drafts : public testing::Test, protected Levy {};

TEST_F(Drafts, LaterFieldsLoseWhatTheyNoLongerOffer) {
  order = {.city = city, .leader = cao, .second = fan, .men = 800, .goals = {"A1"_id}};
  OrderDraft draft(withFields());
  EXPECT_EQ(order.second, fan);
  // Field 0 is the leader. 樊哙 can't be his own second, so that field empties, and his 300 men cut
  // the 800 down. The goals have no field in this form and stay as they were.
  draft.change(0, [&](FieldValue& value) { value.ids = {fan->ID}; });
  EXPECT_EQ(order.leader, fan);
  EXPECT_FALSE(order.second);
  EXPECT_EQ(order.men, 300);
  EXPECT_THAT(order.goals, ElementsAre("A1"_id));
}

TEST_F(Drafts, TheFittestStandsChosenUntilThePlayerChoosesAndAHiddenFieldAsksNothing) {
  // The amount is asked only under 樊哙. Under 曹参, whom the suggestion puts in place, no men are
  // entered and still nothing is refused.
  withFields(1).fields[2].onlyIf([this] { return order.leader == fan; });
  OrderDraft draft(form);
  EXPECT_EQ(order.leader, cao);
  EXPECT_EQ(draft.refusal().text, "");
  draft.change(0, [&](FieldValue& value) { value.ids = {fan->ID}; });
  EXPECT_EQ(order.leader, fan);
  EXPECT_EQ(draft.refusal().text, "请输入数量。");
}

TEST_F(Drafts, TheOnlyChoiceFillsItselfAndRefusalsComeInTheirOrder) {
  idle.clear();
  OrderDraft draft(withFields());
  EXPECT_EQ(draft.refusal().text, "暂无合适的人选。");
  draft.change(3, [](FieldValue& value) { value.on = true; });
  EXPECT_EQ(draft.refusal().text, "不可急行。") << "with nothing on offer, the rule may know the better reason";
  idle = {cao, fan};
  // The list behind the field was changed from outside, so the draft has to look at it again. Two
  // candidates leave the choice to the player, while the single one below is filled in.
  draft.settle();
  EXPECT_EQ(draft.refusal().text, "请选择人选。");
  idle = {cao};
  draft.settle();
  EXPECT_EQ(draft.refusal().text, "请输入数量。");
  // 501 men cost 1002, two more than there is, but the order's own rule is named before the money.
  draft.change(2, [](FieldValue& value) { value.amount = 501; });
  EXPECT_EQ(draft.refusal().text, "不可急行。");
  draft.change(3, [](FieldValue& value) { value.on = false; });
  EXPECT_EQ(draft.refusal().text, "金钱不足。");
  // 500 men cost exactly 1000, and spending everything is allowed.
  draft.change(2, [](FieldValue& value) { value.amount = 500; });
  EXPECT_EQ(draft.refusal().text, "");
}

TEST_F(Drafts, NobodyGivesOrdersInAnothersCity) {
  // The order has a leader and an affordable number of men, so the foreign city is the only thing
  // left to refuse.
  order = {.city = realm.city("C2", realm.faction("Z2")), .leader = cao, .men = 10};
  EXPECT_EQ(OrderDraft(withFields()).refusal().text, "此地不归我方管辖。");
}

class Forms : public ApplicationTest, protected Levy {
 protected:
  void SetUp() override {
    start();
    openRealm(realm.story);
  }
  void TearDown() override { play.reset(); }  // before the realm that its windows read
};

TEST_F(Forms, ARefusalKeepsTheFormAndSuccessClosesItReportsAndIsSeenBeneathTheReport) {
  int changes = 0;
  whenChanged(global().winContainer.make<stage::Node>(), [&] { ++changes; });
  openCommand(withFields(), game());
  ASSERT_TRUE(plays("key Return\nuntil 请选择人选。\nkey Return\ntap field1\ntap 曹参\nkey Return"));
  // The most that 曹参 can lead is 900 men, which would cost 1800. The form shows the shortfall at
  // once but refuses only when confirmed.
  ASSERT_TRUE(plays("key 3\ntap 最大\nkey Return\nuntil 1800两（不足）\nkey Return\nuntil 金钱不足。\nkey Return"));
  // 940 for two a man makes the 470 men checked below.
  ASSERT_TRUE(plays("tap field3_slider\ntap field3_more\nwheel 1\nuntil 940两\ntap 确定\nuntil 募兵已毕。"));
  ASSERT_EQ(given.size(), 1u);
  EXPECT_EQ(given[0].men, 470);
  EXPECT_EQ(changes, 1);
  EXPECT_EQ(windows(), 1u);
  EXPECT_TRUE(reads("曹参"));
}

TEST_F(Forms, WhatCannotBeUndoneIsAskedFirstAndCheckedAgain) {
  // Put together when the question is asked, so it names whoever leads by then.
  form.confirms = [this] { return "命【" + order.leader.FullName() + "】募兵"; };
  order.leader = fan;
  order.men = 100;
  openCommand(withFields(), game());
  ASSERT_TRUE(plays("key Return\nuntil 主公，即将命【樊哙】募兵，是否执行？\nkey N\nkey Return\nuntil 是否执行"));
  // The money goes while the question is open. The yes has to check the order again, or it would
  // be carried out unpaid.
  han.edit().Money = 0;
  ASSERT_TRUE(plays("key Return\nuntil 金钱不足。"));
  EXPECT_TRUE(given.empty());
}

TEST_F(Forms, OptionsListsGoodsAndNamesReachTheOrder) {
  const Id spears("长枪");
  Stock stock;
  stock.add(spears, 40);
  stock.add(Id("铁甲"), 9);
  // The order gets the position in this list, counted from 0: 征发 gives 2. A tap on the dead 赦囚
  // shows its reason and leaves that choice alone.
  form.option("方式", order.way, Choices{{.text = "赦囚", .dead = "无囚。"}, {.text = "招募"}, {.text = "征发"}});
  // The ids arrive in the order of the taps, 丰 before 宛, and 沛 as a third is turned away.
  form.choice("去处", order.goals, Choices{{"C7"_id, "宛"}, {"C8"_id, "沛"}, {"C9"_id, "丰"}}).atMost(2);
  // The limit counts kinds of goods, not pieces: 25 of the 40 spears are fine, but armour would be
  // a second kind.
  form.goods("装备", order.gear, choicesOf(realm.story, stock)).atMost(1);
  // At most three characters, so the fourth one typed is dropped.
  form.text("军名", order.name, 3);
  openCommand(form, game());
  ASSERT_TRUE(plays("tap 征发\ntap 赦囚\nuntil 无囚。\nkey Return"));
  ASSERT_TRUE(plays("key 2\ntap 丰\ntap 宛\ntap 沛\nkey Return\nuntil 最多可选2项\nkey Return"));
  ASSERT_TRUE(plays("key 3\ntap 长枪\nkey 2\nkey 5\nkey Return\ntap 铁甲\nuntil 最多可选1种\nkey Return\ntap 完成"));
  ASSERT_TRUE(plays("key 4\ntype 虎贲左军\nkey Return\nkey Return\nuntil 募兵已毕。"));
  ASSERT_EQ(given.size(), 1u);
  EXPECT_EQ(given[0].way, 2);
  EXPECT_THAT(given[0].goals, ElementsAre("C9"_id, "C7"_id));
  EXPECT_EQ(given[0].gear.count(spears), 25);
  EXPECT_EQ(given[0].name, "虎贲左");
}

}  // namespace
