/*
 * Opens windows from XML layouts, works them with a scripted driver or direct input, and checks
 * their placing, answers and error texts. FormWin writes each button call and its closing into one
 * log, so the log shows what happened and in which order. A layout arrives after the window has
 * been opened: tests settle the stage, or use play(), which settles first, before they touch its
 * pieces.
 */
#include "stage/window.hpp"

#include <fmt/format.h>

#include <sstream>

#include "stage/fixture.hpp"

using namespace stage;
using testing::HasSubstr;

namespace {

constexpr const char* form = R"(<layout w="1000" h="500">
  <window w="1000" h="500" title="问"/>
  <input name="name" x="50" y="150" w="300" h="60"/>
  <row x="50" y="400">
    <button name="no" key="N">否</button>
    <button name="off" key="O">停</button>
    <button name="yes" key="Return">是</button>
  </row>
</layout>)";

class FormWin : public Window {
 public:
  explicit FormWin(std::string& log, std::string extra = "yes")
      : Window({.layout = "form"}), log_(log), extra_(std::move(extra)) {
    // Holds the fixture's string and not the window, so it can write while the window is closing.
    // The string must outlive the window.
    closed = [&log] { log += "closed "; };
  }
  using Window::layout;

 private:
  void fill() override {
    // Asked for before the buttons are set up, so a name missing from the layout shows whether the
    // rest of the setup still goes on.
    piece<Button>(extra_);
    button("no", [this] { log_ += "no "; });
    button(
        "off", [this] { log_ += "off "; }, false);
    // The window closes before the answer runs, as "closed yes" in the log shows. The function
    // therefore takes a reference to the outer string and leaves this alone.
    button("yes", [this] { answer(std::function([&log = log_] { log += "yes "; })); });
  }
  std::string& log_;
  std::string extra_;
};

class Windows : public StageTest {
 protected:
  std::string log;
  Windows() {
    writeAsset("layouts/form.xml", form);
    top.on(On::key, [this](Event& e) { Window::press(layer, e.key); });
  }
  bool play(const std::string& lines) {
    std::istringstream script(lines);
    settle();
    return driver.play(script, "script");
  }
};

TEST_F(Windows, AreFittedAndCentredAtEverySizeAndAnswerOnce) {
  const auto window = open<FormWin>(layer, log);
  host.resize({640, 480});  // before its layout has come
  settle();
  for (const Size size : {Size{1920, 1080}, {2048, 1536}, {3000, 600}, {500, 900}}) {
    host.resize(size);
    const Box box = window->layout().toStage({0, 0, 1000, 500});
    // The tighter side fills nine tenths of the stage: at 3000 by 600 that is the height, with 540
    // of 600, while the width takes 1080 of 3000.
    EXPECT_NEAR(std::max(box.w / size.w, box.h / size.h), .9, 1e-6);
    EXPECT_NEAR(box.middleX(), size.w / 2., 1e-6);
    EXPECT_NEAR(box.middleY(), size.h / 2., 1e-6);
    // The window answers for the corner too, far outside its box, so nothing behind it can be hit.
    EXPECT_EQ(top.under(size.w - 1, size.h - 1), window.get());
  }
  EXPECT_TRUE(play("tap 否\ntap 停\ntap yes")) << driver.why();
  // 停 was set up with false and stays silent when tapped.
  EXPECT_EQ(log, "no closed yes ");
}

TEST_F(Windows, CloseAtAVeilTapEvenBeforeTheirLayoutButNotWhenAPressSlipsOffAButton) {
  open<FormWin>(layer, log);
  top.click(1, 1);
  settle();
  EXPECT_TRUE(layer.children().empty());
  open<FormWin>(layer, log);
  EXPECT_TRUE(play("drag 190 470 1 1"));
  EXPECT_EQ(log, "closed ");
}

TEST_F(Windows, AreWorkedByKeysAndTheUppermostHasThemAll) {
  const auto lower = open<FormWin>(layer, log);
  // N goes into the focused field and doesn't press its button; the one "no" comes from Space.
  // Shift+Tab returns to the field, where 邦 lands once the upper window has closed.
  EXPECT_TRUE(play("key O\nkey Tab\nkey Tab\ntype 刘\nkey N\nkey Down\nkey Space\nkey Shift+Tab"));
  EXPECT_EQ(log, "no ");
  open<FormWin>(layer, log);
  EXPECT_TRUE(play("type 项\nkey Tab\nkey Tab\nkey Tab\nkey Right\nkey Space\ntype 邦"));
  EXPECT_EQ(log, "no closed yes ");
  EXPECT_EQ(static_cast<Field*>(lower->layout().find("name"))->text(), "刘邦");
}

TEST_F(Windows, AMissingPieceIsSkippedAndStopsTheDriver) {
  open<FormWin>(layer, log, "perhaps");
  EXPECT_FALSE(play("# a remark\ntap 否\ntap 否"));
  EXPECT_THAT(driver.why(), testing::StartsWith("script:2: tap 否: layouts/form.xml: no piece \"perhaps\""));
  // The first tap did reach its button, but the logged fault makes the step fail, so the second
  // tap isn't run.
  EXPECT_EQ(log, "no ");
}

TEST_F(Windows, ABrokenLayoutIsNamedWithItsLineAndCanBeClosed) {
  const std::pair<const char*, const char*> cases[] = {{"<text", ":3: Error parsing"},
                                                       {"<knob/>", ":2: no piece <knob>"},
                                                       {"<text weight='1'/>", ":2: no attribute weight"},
                                                       {"<text x='1O'/>", ":2: x is no fit number"},
                                                       {"<text colour='red'/>", ":2: no colour red"},
                                                       {"<text size='12'/>", ":2: type below 26"},
                                                       {"<panel style='marble'/>", ":2: no style marble"},
                                                       {"<include src='form'/>", ":2: layouts include each other"}};
  for (const auto& [line, fault] : cases) {
    writeAsset("layouts/form.xml", fmt::format("<layout w='9' h='9'>\n{}\n</layout>", line));
    log.clear();
    open<FormWin>(layer, log);
    settle();
    EXPECT_TRUE(driver.reads(std::string("layouts/form.xml") + fault)) << fault;
    EXPECT_THAT(logged(), HasSubstr(fault));
    top.key("Return");
    EXPECT_EQ(log, "closed ");
  }
}

TEST_F(Windows, TheDriverSaysWhyAStepFails) {
  open<FormWin>(layer, log);
  settle();
  // Lies above the layer and spans the stage from 400 to 600, so it hides the button while leaving
  // it in the layout.
  Put(top.make<Node>()).rect({0, 400, width, 200}, 0);
  const std::pair<const char*, const char*> cases[] = {{"tap 否", "it is covered"},
                                                       {"tap 也许", "it is not there"},
                                                       {"until 也许", "it does not come"},
                                                       {"gone 问", "it stays"},
                                                       {"tapat 1", "it takes 2 number(s)"},
                                                       {"wait soon", "it takes 1 number(s)"},
                                                       {"size 0x5", "a size is written as 1280x800"},
                                                       {"jump", "no such command"}};
  for (const auto& [line, why] : cases) {
    EXPECT_FALSE(driver.step(line));
    EXPECT_EQ(driver.why(), why);
  }
}

TEST(Layouts, AllThatAreShippedCanBeRead) {
  namespace fs = std::filesystem;
  setStorageRoot({});
  int count = 0;
  for (const auto& entry : fs::recursive_directory_iterator("content/layouts")) {
    if (entry.path().extension() != ".xml") continue;
    ++count;
    EXPECT_NO_THROW(parseLayout(*readFile(entry.path()), entry.path().string()));
  }
  // Without this a folder with no layouts would pass, since the loop would check nothing.
  EXPECT_GT(count, 0);
}

}  // namespace
