/*
 * Checks tables in three layers: the model that sorts, searches, sums and remembers the choice,
 * the window that shows tables in tabs, and the picker of officers. The model is asked directly
 * for row numbers, which count in the order the rows were supplied and not as shown. The others
 * are played by script, with callbacks recording which rows were opened or handed over. Rows are
 * read through a function, so a test can change its data behind an open table.
 */
#include "base/lists.hpp"
#include "screens/application.hpp"
#include "support/small_realm.hpp"
#include "toolkit/dialogs/officer_picker.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/tables/table_model.hpp"
#include "toolkit/tables/table_window.hpp"

namespace {

using testing::ElementsAre;

struct Town {
  std::string name;
  double men = 0;
  // Needed to find towns again by value, as contains() does when the chosen ones are removed.
  friend bool operator==(const Town&, const Town&) = default;
};

TableOf<Town> tableOf(const std::vector<Town>& towns) {
  // The table keeps a reference to the towns, not a copy: the vector has to outlive it, and a
  // change to the vector shows when the rows are read again.
  return {.label = "城",
          .rows = [&towns] { return towns; },
          .columns = {nameColumn<Town>("名", 1, &Town::name), figureColumn<Town>("兵", 1, &Town::men).summed()}};
}

TEST(TableModel, SortsFiguresByValueAndSumsWhatIsShown) {
  const std::vector<Town> towns{{"宛", 900}, {"沛", 250000}, {"小沛", 1000}, {"丰", 900}};
  TableModel model(tableOf(towns));
  model.sort(1);
  // The first sort puts the largest on top: 250000, 1000, then the two with 900 in their given
  // order. The second turns it round, but rows 0 and 3 still stand in that order.
  EXPECT_THAT(model.shown(), ElementsAre(1, 2, 0, 3));
  model.sort(1);
  EXPECT_THAT(model.shown(), ElementsAre(0, 3, 2, 1));
  // Chooses 宛, which the search for 沛 then hides.
  model.toggle(0);
  model.search("沛");
  EXPECT_THAT(model.shown(), ElementsAre(2, 1));
  // 250000 and 1000, the two rows left in sight; the hidden 900s don't count.
  EXPECT_EQ(model.sum(1), 251000);
  EXPECT_TRUE(model.chosen().empty()) << "an action would be done to a row that is out of sight";
}

TEST(TableModel, TheChoiceFollowsItsRowsWhenTheyAreReadAnew) {
  std::vector<Town> towns{{"宛"}, {"沛"}, {"丰"}};
  TableOf<Town> table = tableOf(towns);
  table.choosing = Choosing::several;
  table.chosen = {towns[2], towns[0]};
  TableModel model(table);
  towns.erase(towns.begin());
  model.reload();
  // 丰 was row 2 and is row 1 now that 宛 has gone. Had the numbers been kept instead of the rows,
  // the choice would point past the end.
  EXPECT_THAT(model.chosen(), ElementsAre(1));
}

class Tables : public BareStageTest {
 protected:
  // A member, because the tables made from it refer to it for as long as their windows are open.
  std::vector<Town> towns;
  std::vector<std::string> opened;

  TableOf<Town> thousands() {
    // The closing 号 keeps 城3号 from also matching 城30号. The men run from 0 to 1999 and add up to
    // 1999000, shown as 199.9万. Towns are appended, so a second call in one test would double
    // them.
    for (int i = 0; i < 2000; ++i) towns.push_back({"城" + std::to_string(i) + "号", double(i)});
    TableOf<Town> table = tableOf(towns);
    table.open = [this](const Town& town) { opened.push_back(town.name); };
    return table;
  }
};

TEST_F(Tables, RowsAreReachedByPointerWheelKeysAndSearch) {
  openTable({.title = "表", .tabs = {thousands(), FactsTab{"概况", [] {
                                                             return std::vector<FactGroup>{{"总计", {{"城数", 2000}}}};
                                                           }}}});
  EXPECT_TRUE(plays("until 199.9万\ntap 城3号"));
  // The first tap only marks the row; the second one below opens it.
  EXPECT_TRUE(opened.empty());
  // End goes to 城1999号 and Up one back, so Return opens 城1998号.
  EXPECT_TRUE(plays("tap 城3号\nwheel -5\ngone 城3号\nuntil 城15号\nkey End\nkey Up\nkey Return"));
  EXPECT_TRUE(plays("tap 兵\nuntil 城1999号\nkey Right\nuntil 城数\ngone 合计\nkey 1\nuntil 城1999号"));
  // 城777 fits one row only, since 城1777号 has another digit after 城. Return opens that row, and
  // with no match it opens nothing.
  EXPECT_TRUE(plays("key Ctrl+F\ntype 城777\nuntil 合计 1项\nkey Return\ntype 无\nuntil 没有相符的结果\nkey Return"));
  EXPECT_THAT(opened, ElementsAre("城3号", "城1998号", "城777号"));
}

TEST_F(Tables, AShorterTabFollowsOneThatWasScrolledFarDown) {
  const std::vector<Town> none;
  TableOf<Town> empty = tableOf(none);
  empty.label = "空";
  openTable({.title = "表", .tabs = {thousands(), empty}});
  // The second tab has no rows at all. If it took over the scroll position of the first, its
  // message would be out of sight.
  EXPECT_TRUE(plays("key End\nuntil 城1999号\ntap 空\nuntil 暂无记录"));
}

TEST_F(Tables, AShortListIsNotSearchedAndItsLowWindowGrowsWithIt) {
  towns = {{"宛"}};
  TableOf<Town> table = tableOf(towns);
  // Adds nine towns to the one there, which makes the 10 in the total. The last of them can be
  // tapped only if the window has grown.
  const auto found = [this](const std::vector<Town>&) {
    for (int i = 1; i < 10; ++i) towns.push_back({"新" + std::to_string(i)});
  };
  table.actions = {{.label = "添城", .run = found, .needsRow = false}};
  openTable({.title = "表", .tabs = {table}});
  ASSERT_TRUE(plays("until 宛"));
  EXPECT_FALSE(reads("查找"));
  EXPECT_TRUE(plays("tap 添城\nuntil 合计 10项\ntap 新9"));
}

TEST_F(Tables, AnActionGetsTheChosenRowsAndItsEffectShowsOnceItsQuestionHasGone) {
  TableOf<Town> table = thousands();
  table.choosing = Choosing::several;
  const auto raze = [this](const std::vector<Town>& chosen) {
    // The question is answered after this function has returned, so the chosen towns are copied
    // into the callback. The confirmation then changes the data, and the open table has to notice.
    confirm("当真？",
            [this, chosen] { std::erase_if(towns, [&](const Town& town) { return contains(chosen, town); }); });
  };
  // 城0号 has no men, so it may not be chosen for this action: together with 城1号 it blocks the whole
  // of it.
  table.actions = {{.label = "废弃", .run = raze, .allows = [](const Town& town) { return town.men > 0; }}};
  openTable({.title = "表", .tabs = {table}});
  EXPECT_TRUE(plays("tap 废弃\ntap 城0号\ntap 城1号\ntap 废弃"));
  EXPECT_FALSE(reads("当真？"));
  // Tapping 城0号 again takes it out. Rows 1 and 2 are then removed: 2000 less 2 leaves 1998, and
  // nothing stays chosen.
  EXPECT_TRUE(plays("tap 城0号\ntap 城2号\ntap 废弃\ntap 确定\nuntil 合计 1998项 · 已选 0项\ngone 城2号"));
}

TEST_F(Tables, ReturnPutsNewsAwayUnlessARowOrAButtonAnswersToIt) {
  TableOf<Town> table = thousands();
  table.choosing = Choosing::several;
  // With a handler for closing and no main action, Return has nothing else to do and closes the
  // window.
  openTable({.title = "表", .tabs = {table}, .closed = [] {}});
  EXPECT_TRUE(plays("until 城0号\nkey Return"));
  EXPECT_EQ(windows(), 0u);

  const auto build = [this](const std::vector<Town>&) { opened.push_back("新城"); };
  // As the main action it takes Return while no row is marked. After Down a row is marked, and
  // Return opens that instead.
  table.actions = {{.label = "添城", .run = build, .needsRow = false, .isMain = true}};
  openTable({.title = "表", .tabs = {table}, .closed = [] {}});
  EXPECT_TRUE(plays("until 城0号\nkey Return\nkey Down\nkey Return"));
  EXPECT_THAT(opened, ElementsAre("新城", "城0号"));
}

TEST_F(Tables, AnActionForAllGetsThemInTheOrderShown) {
  TableOf<Town> table = thousands();
  // Cuts the data after the table was made, which works because the rows are read only later.
  towns.resize(3);
  std::vector<std::string> got;
  const auto reward = [&](const std::vector<Town>& all) {
    for (const Town& town : all) got.push_back(town.name);
  };
  table.actions = {{.label = "全部赏赐", .run = reward, .needsRow = false}};
  openTable({.title = "表", .tabs = {table}});
  // The sort puts the most men first. 城1号 is marked as well, but an action that needs no row still
  // gets all three.
  EXPECT_TRUE(plays("tap 兵\ntap 城1号\ntap 全部赏赐"));
  EXPECT_THAT(got, ElementsAre("城2号", "城1号", "城0号"));
}

class OfficerPicker : public BareStageTest {
 protected:
  SmallRealm realm;
  const City city = realm.city("C1", realm.player("Z1"));
  // The figures are spread so that each sort and filter gives an order of its own: Power is 70, 20
  // and 99, Friendly 0, 300 and 100.
  const Hero liu =
      realm.ruler("H1", city, R"({"FamilyName": "刘", "Name": "邦", "Name2": "季", "Power": 70, "Friendly": 0})");
  const Hero zhang = realm.officer("H2", city, R"({"FamilyName": "张", "Name": "良", "Power": 20, "Friendly": 300})");
  const Hero fan = realm.officer("H3", city, R"({"FamilyName": "樊", "Name": "哙", "Power": 99, "Friendly": 100})");
  const Hero stranger = realm.officer("H4", city, R"({"FamilyName": "项", "Name": "伯"})");

  void TearDown() override { play.reset(); }  // before the realm that its windows read

  std::string pick(OfficerChoice choice, const std::string& script) {
    // Stays when the picker closes without calling back; an empty text means it was confirmed with
    // nobody chosen.
    std::string answer = "none";
    // Given in an order that none of the tests expects, so the picker must have sorted them
    // itself.
    choice.heroes = {fan, liu, zhang};
    pickOfficers(choice, [&](const std::vector<Hero>& chosen) {
      answer.clear();
      for (Hero hero : chosen) answer += hero->FamilyName;
    });
    EXPECT_TRUE(plays(script)) << script;
    return answer;
  }
  // Choosing everybody hands the officers back as they are shown, which makes the order on screen
  // readable as a text.
  std::string shownAfter(const std::string& script) { return pick({.several = true}, script + "\ntap 全选\ntap 确定"); }
};

TEST_F(OfficerPicker, EverySortTurnsTheOneDirection) {
  EXPECT_EQ(shownAfter(""), "刘张樊");
  EXPECT_EQ(shownAfter("tap 姓名"), "樊张刘");
  // Ends with Power rising: 20, 70, 99. The last tap only turns to other columns and keeps the
  // order.
  EXPECT_EQ(shownAfter("tap 忠诚\ntap 武艺\ntap 仕途\nuntil 俸禄"), "张刘樊");
  EXPECT_EQ(pick({.several = true, .order = OfficerChoice::byCloseness}, "key A\nkey Return"), "张樊刘");
}

TEST_F(OfficerPicker, SearchAndFilterUndoEachOther) {
  // 季 occurs only in the second name of 刘邦, so the search has to look there too.
  const std::string search = "tap 查找\ntype 季\nkey Return\n";
  // A least Power of 60 lets 70 and 99 through and stops 20.
  const std::string filter = "tap 筛选\ntap min4\ntype 60\nkey Return\n";
  EXPECT_EQ(shownAfter(search), "刘");
  EXPECT_EQ(shownAfter(filter), "樊刘");
  // The filter brings back 樊哙, whom the search had hidden: the later of the two counts.
  EXPECT_EQ(shownAfter(search + filter), "刘樊");
  EXPECT_EQ(shownAfter(filter + "tap 已筛\ntap 清空\nkey Return"), "刘张樊");
}

TEST_F(OfficerPicker, HandsBackTheChoiceOnlyWhenConfirmed) {
  // The stranger is chosen but not on offer, and still comes back first. 张良 is tapped twice and so
  // drops out again.
  EXPECT_EQ(pick({.chosen = {stranger}, .several = true}, "tap 樊哙\ntap 张良\ntap 刘邦\ntap 张良\ntap 确定"),
            "项樊刘");
  // With a single choice the latest tap replaces what was chosen before, even somebody not on the
  // list.
  EXPECT_EQ(pick({.chosen = {stranger}}, "tap 樊哙\ntap 张良\ntap 确定"), "张");
  EXPECT_EQ(pick({.chosen = {fan}}, "key Space\nkey Return"), "");
  EXPECT_EQ(pick({}, "key Down\nkey Down\nkey Return"), "张");
  EXPECT_EQ(pick({}, "tap 樊哙\nright"), "none");
}

TEST_F(OfficerPicker, ALongPressOpensTheDetailsAndLeavesTheChoice) {
  std::vector<Hero> answer;
  pickOfficers({.heroes = {liu, fan}, .chosen = {fan}}, [&](const std::vector<Hero>& chosen) { answer = chosen; });
  ASSERT_TRUE(plays("until 刘邦"));
  // A point inside the first row of the list; it has to be moved along if the layout changes.
  constexpr double firstRowX = 300, firstRowY = 140;
  stage::Stage& screen = play->host.stage();
  for (const bool byFinger : {false, true}) {
    screen.touch = byFinger;
    screen.press(firstRowX, firstRowY);
    // Long enough to count as a long press. The release that follows must not be taken for a tap
    // as well, or the choice would change.
    screen.advance(600);
    screen.release(firstRowX, firstRowY);
    EXPECT_EQ(windows(), 2u);
    EXPECT_TRUE(plays("right"));
  }
  EXPECT_TRUE(plays("tap 确定"));
  EXPECT_THAT(answer, ElementsAre(fan));
}

}  // namespace
