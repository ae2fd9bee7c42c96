/*
 * Draws texts and works editable fields through keys, pointer, clipboard and input method, then
 * compares pixels, strings and notices. The drawing tests settle the stage before they read
 * pixels. Keys and compositions reach a field once it has the focus, which a click or focus()
 * gives it; without a focused field, keys are heard at the top.
 */
#include "stage/field.hpp"
#include "stage/fixture.hpp"

using namespace stage;

class Texts : public StageTest {
 protected:
  static constexpr double slack = 3;  // strokes reach a little out of their square
};

TEST_F(Texts, WordsThatDoNotFitAreSetSmallerAndNeverCut) {
  const std::string name = "司马穰苴将军之墓前碑文";
  auto& line = Put(layer).text({100, 100, 200, 60}, name, {.size = 40});
  // Eleven characters of size 40 need about 440, over twice the 200 given, so the check below
  // can't pass unless the text is shrunk.
  ASSERT_GT(line.textWidth(), 400);
  settle();
  Box inked = drawn();
  EXPECT_GE(inked.x, 100 - slack);
  EXPECT_LE(inked.x + inked.w, 300 + slack);
  EXPECT_GT(inked.w, 180);  // and no smaller than needed

  layer.removeAll();
  std::string speech;
  for (int i = 0; i < 12; ++i) speech += name;
  auto& many = Put(layer).text({100, 100, 400, 150}, speech, {.font = "speech"});
  ASSERT_GT(many.textHeight(), 300);
  settle();
  inked = drawn();
  EXPECT_LE(inked.y + inked.h, 250 + slack);
  EXPECT_GT(inked.h, 100);
  many.grow();
  EXPECT_GE(many.h, many.textHeight());
}

TEST_F(Texts, OnlyFontTagsAreRichAndTheirColoursNest) {
  auto& line = Put(layer).text({0, 0, 900, 60}, "");
  line.set("<font color='#FF0000'>A & B <font color='#00FF00'>■■</font> <x></font>", true);
  EXPECT_EQ(line.plain(), "A & B ■■ <x>");
  settle();
  int red = 0, green = 0;
  for (int x = 0; x < 300; ++x)
    for (int y = 0; y < 60; ++y) {
      red += pixel(x, y) == 0xFF0000;
      green += pixel(x, y) == 0x00FF00;
    }
  EXPECT_GT(red, 20);
  EXPECT_GT(green, 20);
}

TEST_F(Texts, AFieldKeepsItsKeysAndTellsOfEveryEdit) {
  auto& field = layer.make<Field>(300, 50, TextLook{});
  field.longest = 5;
  std::string heard, keys;
  field.on(On::change, [&](Event&) {
    heard += field.text() + "|";
    // set() raises no notice of its own, or heard would also hold 汉中.
    if (field.text() == "汉a") field.set("汉中");  // a filter may write within the notice
  });
  top.on(On::key, [&](Event& e) { keys += e.key + " "; });
  top.key("W");
  top.click(field);
  top.key("W");
  top.compose("han");
  EXPECT_EQ(field.text(), "");
  top.type("汉");
  top.type("a");
  top.key("Left");
  top.key("Backspace");
  top.clipboard = "关\n函谷关外";
  // The caret stands before 中. The line break is dropped and one of the five places is taken, so
  // four characters of the clipboard fit.
  top.key("Ctrl+V");
  EXPECT_EQ(heard, "汉|汉a|中|关函谷关中|");
  top.key("Tab");
  top.click(900, 500);  // elsewhere: the focus is gone
  top.key("S");
  EXPECT_EQ(keys, "W Tab S ");
}

TEST_F(Texts, WhatIsBeingComposedIsTakenWhereverThePlayerClicks) {
  auto& field = layer.make<Field>(300, 50, TextLook{});
  field.set("汉");
  top.focus(&field);
  top.compose("gao");
  top.click(field);
  EXPECT_EQ(field.text(), "汉gao");
  top.compose("zu");
  std::string read;
  // The composition is taken over before the press is told, so this handler already reads the
  // whole text.
  top.on(On::press, [&](Event&) { read = field.text(); });
  top.click(900, 500);
  EXPECT_EQ(read, "汉gaozu") << "a button there must find it";
}

TEST_F(Texts, WhatCannotBeSeenIsNotPasted) {
  auto& field = layer.make<Field>(300, 50, TextLook{});
  field.insert("\uFEFF咸\r\n\u2028\x7F阳\u202E 宫");
  EXPECT_EQ(field.text(), "咸阳 宫");
}

TEST_F(Texts, WhatIsPastedReplacesTheSelectionAndIsCutToTheLimits) {
  auto& field = layer.make<Field>(300, 50, TextLook{});
  field.longest = 4;
  field.allowed = "0123456789";
  field.set("1234");
  top.focus(&field);
  for (const char* key : {"Left", "Shift+Left", "Shift+Left", "Ctrl+C"}) top.key(key);
  EXPECT_EQ(top.clipboard, "23");
  top.clipboard = "\xFF\t9万8 7";
  // "23" is still selected, which leaves room for two characters between 1 and 4. The digits of
  // the clipboard are 9, 8 and 7, so 98 goes in and 7 is cut.
  top.key("Ctrl+V");
  EXPECT_EQ(field.text(), "1984");
  settle();

  top.press(1, 25);
  top.move(290, 25);
  top.release(290, 25);
  field.secret = true;
  top.key("Ctrl+X");
  EXPECT_EQ(field.text(), "1984") << "a secret does not leave its field";
  // The drag has selected the whole text. Backspace goes to the composition and leaves the
  // selection alone, so the 8 typed next replaces all four digits.
  top.compose("ba");
  top.key("Backspace");
  EXPECT_EQ(field.text(), "1984") << "that key was the input method's";
  top.type("8");
  EXPECT_EQ(field.text(), "8");
}

TEST_F(Texts, ColouredRunsFadeAndGreyWithTheirNode) {
  auto& line = Put(layer).text({0, 0, 200, 100}, "", {.size = 80});
  line.set("<font color='#FF0000'>■</font>", true);
  layer.alpha = .5;
  settle();
  EXPECT_EQ(pixel(40, 50), 0x800000u);
  layer.alpha = 1;
  layer.effect = {Effect::grey};
  settle();
  // Red counts for about 0.3 of the grey: 0.3 * 255 is roughly 76, or 0x4C in each channel.
  EXPECT_EQ(pixel(40, 50), 0x4C4C4Cu);
}
