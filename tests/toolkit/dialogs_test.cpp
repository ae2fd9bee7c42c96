/*
 * Opens each dialog on a staged screen and plays a short script against it: wait for words, tap,
 * type, press keys, let time pass. What a dialog's callback wrote into the test's locals is then
 * compared with the expected answer, and windows() tells whether the dialog has gone. Help
 * parsing, the choice of an event's picture and the word filter are called directly and need no
 * stage. Many cases share one table and one loop, so each script has to finish its own window
 * before the next case opens another.
 */
#include "screens/application.hpp"
#include "toolkit/dialogs/colour_picker.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/dialogs/event_popup.hpp"
#include "toolkit/dialogs/floating_number.hpp"
#include "toolkit/dialogs/help_page.hpp"
#include "toolkit/dialogs/keypad.hpp"
#include "toolkit/dialogs/list_picker.hpp"
#include "toolkit/dialogs/text_entry.hpp"
#include "toolkit/dialogs/word_filter.hpp"

namespace {

using testing::ElementsAre;

class Dialogs : public BareStageTest {};

TEST_F(Dialogs, HelpShowsItsPageAndAnUnknownOneIsEmpty) {
  openHelp(4);
  // The resize comes while the page is open: its words must still be there afterwards, and only
  // then does Return put it away.
  EXPECT_TRUE(plays("until 五队士兵\nsize 800x600\nuntil 五队士兵\nkey Return\ngone 五队士兵"));
  openHelp(0);
  EXPECT_TRUE(plays("until 说明\ntapat 2 2"));
  EXPECT_EQ(windows(), 0u);
}

TEST(HelpPages, KnowParagraphsListsAndTables) {
  // Four blocks come out of this: the paragraph, the bullet, the table head and one row. The
  // heading becomes the title instead of a block, and the line of dashes under the table head
  // yields nothing. The input mixes \r\n with \n on purpose.
  const HelpPage page = parseHelpPage("# 题\r\n\n文**重**\n- 条\n\n| 甲 | 乙 |\n|---|---|\n| 1 | 2 |\n");
  EXPECT_EQ(page.title, "题");
  ASSERT_EQ(page.blocks.size(), 4u);
  EXPECT_THAT(page.blocks[0].cells, ElementsAre(testing::MatchesRegex("文<font .*>重</font>")));
  EXPECT_EQ(page.blocks[1].kind, HelpBlock::bullet);
  EXPECT_EQ(page.blocks[2].kind, HelpBlock::tableHead);
  EXPECT_THAT(page.blocks[3].cells, ElementsAre("1", "2"));
}

TEST_F(Dialogs, ATextShowsTagsOnlyWhenPlainAndCallsBackOnce) {
  // Both windows count into the same variable. They end in different ways, one by the right button
  // and one by a tap in the corner, so 2 means one call from each.
  int calls = 0;
  openDescription({.text = "<font color='#FF0000'>南阳</font>", .closed = [&] { ++calls; }});
  EXPECT_TRUE(plays("until <font\nright"));
  openDescription({.text = "<font color='#FF0000'>南阳</font>", .html = true, .closed = [&] { ++calls; }});
  EXPECT_TRUE(plays("until 南阳\ngone <font\ntapat 2 2"));
  EXPECT_EQ(calls, 2);
}

TEST(EventPicture, GoesByNumberBeforePath) {
  EXPECT_EQ(eventPictureOf({.mode = 4, .image = "images/x"}, true), "layouts/event/e4");
  EXPECT_EQ(eventPictureOf({.mode = 4}, false), "layouts/event/e4v");
  EXPECT_EQ(eventPictureOf({.image = "images/x"}, false), "images/x");
}

TEST_F(Dialogs, AnEventContinuesExactlyOnceHoweverItEnds) {
  // The last ending is the time limit of 5000: 3000 pass, the window is resized, then 2100 more
  // make 5100. Had the resize restarted the countdown, only 2100 would have run and the call would
  // be missing.
  for (const char* ending : {"tapat 2 2", "right", "key Return", "wait 3000\nsize 800x450\nwait 2100"}) {
    int calls = 0;
    openEvent(
        {.title = "越狱", .content = "人去牢空。", .image = "images/missing"}, [&] { ++calls; }, 5000);
    ASSERT_TRUE(plays(std::string("until 人去牢空\n") + ending));
    EXPECT_EQ(calls, 1) << ending;
    // Goes beyond the whole limit once more, so a countdown that outlived its window would show up
    // as a second call.
    ASSERT_TRUE(plays("wait 6000"));
    EXPECT_EQ(calls, 1) << ending;
  }
  // Without a time limit the event has to wait for the player, however long that takes.
  openEvent({.title = "越狱", .content = "人去牢空。"});
  ASSERT_TRUE(plays("wait 6000"));
  EXPECT_EQ(windows(), 1u);
}

TEST(WordFilter, ReplacesFromTheLeft) {
  // One character or four, each match turns into the same three full-width stars. The next line
  // shows that letters in mixed case don't match.
  EXPECT_EQ(useTextFilter("汉&楚fuck"), "汉＊＊＊楚＊＊＊");
  EXPECT_EQ(useTextFilter("fUcK曹操"), "fUcK曹操");
  EXPECT_EQ(useTextFilter("a&b", ""), "ab");
  EXPECT_EQ(useTextFilter(""), "");
}

TEST_F(Dialogs, TextEntryFiltersWhatIsTypedAndKeepsItsLimits) {
  // The second case ends with four characters under a limit of 2, so the stars put in by the
  // filter don't count against it. A single Backspace empties 咸阳 because the given text starts out
  // selected. Blanks are cut from both ends but kept inside, as in 长 安. With several lines
  // allowed, Return adds a line and Ctrl+Return answers.
  const struct {
    TextRequest request;
    std::string script;
    // No value means the callback was not called, as after Escape. That differs from an empty
    // text, which is a real answer.
    std::optional<std::string> answer;
  } cases[] = {
      {{}, "type &\nkey Return", "&"},
      {{.longest = 2}, "type &\ntype 汉楚\ntap 确定", "＊＊＊汉"},
      {{.text = "汉&楚"}, "key Return", "汉&楚"},
      {{.text = "咸阳"}, "key Backspace\nkey Return", ""},
      {{.text = "咸阳"}, "type 　 \nkey Return", ""},
      {{.text = "咸阳"}, "type 　长 安　\nkey Return", "长 安"},
      {{.allowed = "0123456789"}, "type 1a2\ntapat 2 350\ntap 确定", "12"},
      {{.severalLines = true}, "type 甲\nkey Return\ntype 乙\nkey Ctrl+Return", "甲\n乙"},
      {{}, "type 甲\nkey Escape", std::nullopt},
  };
  for (const auto& one : cases) {
    std::optional<std::string> answer;
    askForText(one.request, [&](const std::string& text) { answer = text; });
    EXPECT_TRUE(plays(one.script));
    EXPECT_EQ(answer, one.answer) << one.script;
    EXPECT_EQ(windows(), 0u) << one.script;
  }
}

TEST_F(Dialogs, TheKeypadKeepsItsValueWithinTheLimits) {
  // Digits are added to the starting value: 50 and a 7 make 507, which is over 100, so the keypad
  // says so and holds 100. A starting value above the maximum, such as 250, comes back as it was
  // if nobody touches it. 删除 drops the last digit, taking nine nines to eight.
  const struct {
    AmountRequest request;
    std::string script;
    double answer;
  } cases[] = {
      {{.max = 999}, "tap key0\nkey 1\nkey 2\ntap key5", 125},
      {{.max = 100, .reset = 50}, "key 7\nuntil 不能大于100。\nkey Return", 100},
      {{.max = 100, .min = 10, .reset = 50}, "tap 清零\nuntil 不能小于10。\nkey Return", 10},
      {{.max = 100, .reset = 250}, "", 250},
      {{.max = 100, .reset = 7}, "key Backspace", 0},
      {{.max = 999999999, .reset = 8}, "tap 最大\ntap 删除", 99999999},
      {{.max = 4200, .reset = 4000}, "tap 最小\ntap 重置\nwheel 1\nwheel 1\nwheel 1\nwheel -1", 4100},
  };
  for (const auto& one : cases) {
    // Lies outside the expected answers, so a keypad that never calls back can't pass by chance.
    double answer = -1;
    askForAmount(one.request, [&](double amount) { answer = amount; });
    EXPECT_TRUE(plays(one.script + "\ntap 确认"));
    EXPECT_EQ(answer, one.answer) << one.script;
  }
}

TEST_F(Dialogs, TheKeypadIsDraggedByItsHeadButNotOffTheScreen) {
  // The tap at the end closes the keypad without an amount, so a call here is a failure.
  askForAmount({.max = 9}, [](double) { ADD_FAILURE(); });
  // Pulls the head almost into the corner; unless the panel were held at the edge, its position
  // would become negative.
  ASSERT_TRUE(plays("drag 600 120 1 1"));
  const stage::Node& layout = *global().winContainer.children().back()->children().back();
  EXPECT_EQ(layout.x, 0);
  EXPECT_EQ(layout.y, 0);
  ASSERT_TRUE(plays("tapat 600 300"));
  EXPECT_EQ(windows(), 0u);
}

TEST_F(Dialogs, ColoursComeBackAsAFactionKeepsThem) {
  std::vector<std::string> picked;
  const auto keep = [&](const std::string& colour) { picked.push_back(colour); };
  pickColour(Palette::flag, keep);
  ASSERT_TRUE(plays("tap color1"));
  pickColour(Palette::name, keep);
  ASSERT_TRUE(plays("tap color36"));
  // This third picker is left without a choice, so the list still has two colours at the end.
  pickColour(Palette::name, keep);
  ASSERT_TRUE(plays("tapat 2 2"));
  EXPECT_THAT(picked, ElementsAre("0x003399", "0xAAAAAA"));
}

TEST_F(Dialogs, AFigureRisesWithoutItsSignAndGoes) {
  stage::Node& holder = global().objContainer.add(std::make_shared<stage::Node>(), 300, 200);
  floatNumber(holder, -345, Blood::gain);
  EXPECT_TRUE(reads("345"));
  EXPECT_FALSE(reads("-"));
  // Has to be read before the clock moves on, since the figure takes itself out of the holder
  // within the next 400.
  EXPECT_LT(holder.children().front()->y, -50);
  play->host.stage().advance(400);
  EXPECT_TRUE(holder.children().empty());
}

TEST_F(Dialogs, ASearchInALongListNeitherConfirmsNorDropsWhatItHides) {
  ListEntries many;
  for (char name = 'a'; name <= 'z'; ++name) many.push_back({std::string(1, name)});
  std::string answer;
  pickFromList({"选择", many, {{"c"}, {"x"}}, true}, [&](const ListEntries& chosen) {
    for (const ListEntry& entry : chosen) answer += entry.name;
  });
  // Return belongs to the search field here and must leave the list open, although it confirms the
  // list once 全选 has been tapped.
  EXPECT_TRUE(plays("tap search\ntype m\nkey Return"));
  EXPECT_EQ(windows(), 1u);
  // Only m is in sight, so 全选 adds m alone; c and x, chosen beforehand and now hidden, stay in
  // front of it.
  EXPECT_TRUE(plays("tap 全选\nkey Return"));
  EXPECT_EQ(answer, "cxm");
}

// Out of order on purpose. The number is the rank: Z with 1 comes before B with 2, and entries
// without one follow by name. X is dead and carries the reason shown when it is tapped.
const ListEntries entries{{"d"}, {"B", 2}, {"", 0}, {"E"}, {"C"}, {"Z", 1}, {.name = "X", .dead = "不可。"}};

TEST_F(Dialogs, OneTapPicksUnlessTheEntryIsDead) {
  std::string picked;
  const auto keep = [&](const ListEntry& entry) { picked += entry.name; };
  // The dead X gives its reason and leaves the list open for E. Two steps down reach B, second by
  // rank after Z. 取消 adds nothing.
  for (const char* script : {"tap X\nuntil 不可。\nkey Return\ntap E", "key Down\nkey Down\nkey Return", "tap 取消"}) {
    pickOne("选择", entries, keep);
    EXPECT_TRUE(plays(script));
    EXPECT_EQ(windows(), 0u);
  }
  EXPECT_EQ(picked, "EB");
}

TEST_F(Dialogs, AListHandsBackTheChoiceInTheOrderOfTheTaps) {
  // In the third case C and Y are chosen: E is added, C is taken out by its tap and B is added,
  // giving YEB. Y is not among the entries and still comes back. With a single choice, E replaces
  // C, while a tap on the chosen C leaves nothing.
  const struct {
    bool several;
    ListEntries chosen;
    std::string script, answer;
  } cases[] = {
      {true, {{"C"}}, "tap 全选", "ZBCdE"},  // by order, then by name whatever its case
      {true, {{"C"}}, "tap 全选\ntap 全选", ""},
      {true, {{"C"}, {"Y"}}, "tap E\ntap C\ntap B\nsize 800x450", "YEB"},
      {true, {{"Y"}, {"C"}}, "", "YC"},
      {false, {{"C"}}, "tap E", "E"},
      {false, {{"C"}}, "tap C", ""},
      {true, {}, "tap 确定\ntap E", "E"},  // nothing was chosen and nothing is: it waits
  };
  for (const auto& one : cases) {
    // Tells a callback that never came from one that came with an empty choice.
    std::string answer = "none";
    pickFromList({"选择", entries, one.chosen, one.several}, [&](const ListEntries& chosen) {
      answer.clear();
      for (const ListEntry& entry : chosen) answer += entry.name;
    });
    EXPECT_TRUE(plays(one.script + "\ntap 确定"));
    EXPECT_EQ(answer, one.answer) << one.script;
  }
}

}  // namespace
