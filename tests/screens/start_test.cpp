/*
 * Follows the game from launch to cover: splashes, renewal of shipped files, version and
 * permission records, fonts, storage permission and the offer of a newer version. Most tests plant
 * files in the data folder and then start the game, since these are read during the start. The
 * permission test builds its own host and driver, because the answer has to come from the test.
 * The last two check plain functions without a game.
 */
#include <fmt/format.h>

#include "screens/application.hpp"
#include "screens/start/splashes.hpp"
#include "support/local_server.hpp"
#include "toolkit/global/qr_code.hpp"
#include "toolkit/global/window_modes.hpp"

using stage::Size;
using testing::HasSubstr;

namespace {

using Start = ApplicationTest;
constexpr const char* hints = "健康游戏忠告";

TEST(System, IsKnownByItsDescription) {
  // "iPad like Mac" names both systems and must count as iOS. The last pair expects the suite
  // itself to run on a Mac.
  const std::pair<std::string, OS> cases[] = {{"iPhone OS 17", OS::ios},  {"iPad like Mac", OS::ios},
                                              {"Linux 5.4", OS::android}, {"Windows 11", OS::windows},
                                              {"Mac OS 14", OS::mac},     {systemDescription(), OS::mac}};
  for (const auto& [description, system] : cases) EXPECT_EQ(getOS(description), system) << description;
}

TEST_F(Start, TheSplashesTakeSevenSecondsAndOnlyTheSecondCanBeSkipped) {
  start();
  // The tap falls into the first splash and must change nothing: after waits of 6300 ms in all the
  // hints are still there, and 500 more bring the cover.
  ASSERT_TRUE(plays("tapat 9 9\nwait 2600"));
  EXPECT_FALSE(reads(hints));
  ASSERT_TRUE(plays("wait 3700"));
  EXPECT_TRUE(reads(hints));
  EXPECT_EQ(play->host.heard.music, "");
  ASSERT_TRUE(plays("wait 500"));
  EXPECT_TRUE(reads("新的征途"));
  EXPECT_EQ(play->host.heard.music, "open");

  gotoBeginning();
  EXPECT_EQ(play->host.heard.music, "");
  ASSERT_TRUE(plays(std::string("until ") + hints + "\ntapat 9 9"));
  EXPECT_TRUE(reads("新的征途"));
  // The time of the skipped splash runs out here, and it must not put a second cover on top of the
  // first.
  ASSERT_TRUE(plays("wait 5000"));
  EXPECT_EQ(global().openningContainer.children().size(), 1u);
}

TEST_F(Start, TheShippedListsAreRenewedButThePlayersOwnNever) {
  start();
  const auto scenarios = dataAssetFolder() / "game/story.sqlite";
  const auto officers = dataAssetFolder() / "game/hero.sqlite";
  EXPECT_TRUE(exists(officers));
  // Both files are spoiled alike. Only the scenarios are compared with the shipped file
  // afterwards; the officers belong to the player.
  replaceFile(scenarios, "of an older build");
  replaceFile(officers, "his own");
  start();
  EXPECT_TRUE(readFile(scenarios) == readFile(shippedAssetFolder() / "game/story.sqlite"));
  EXPECT_EQ(readFile(officers), "his own");
}

TEST_F(Start, OnlyANewerBuildNotesItsVersionAndAsksForPermissionAgain) {
  // The build is 1.3.0. A record of 1.2.0 is raised to it and loses its confirmation; one of 2.0.0
  // is newer and keeps both.
  for (const auto& [stored, noted, confirmed] : {std::tuple{"1.2.0", "1.3.0", 0}, {"2.0.0", "2.0.0", 1}}) {
    const auto file = dataFolder() / "settings.json";
    replaceFile(file, fmt::format(R"({{"gameinfo": {{"Version": "{}", "PermissionConfirm": 1}}}})", stored));
    start();
    EXPECT_EQ(Member(file).nVersion, noted);
    EXPECT_EQ(Member(file).PermissionConfirm, confirmed);
  }
}

TEST_F(Start, ABrokenFontIsNamedAndEndsTheGameAfterItsAlert) {
  const std::string whole = *readFile(getFilePath2("fonts/MaShanZheng.ttf"));
  // Half a font in the data folder is taken in place of the whole shipped one.
  replaceFile(dataAssetFolder() / "fonts/MaShanZheng.ttf", whole.substr(0, whole.size() / 2));
  play.emplace(launch);
  EXPECT_TRUE(reads("缺失字体文件，请重新安装游戏。"));
  EXPECT_THAT(logged(), HasSubstr("fonts/MaShanZheng.ttf"));
  // The start stopped at the font, before the game folder was filled.
  EXPECT_FALSE(exists(dataAssetFolder() / "game"));
  play->host.stage().back();
  EXPECT_TRUE(play->host.ended);
}

TEST_F(Start, ARefusedStoragePermissionEndsTheGameAfterItsAlert) {
  struct Phone : stage::Headless {
    using Headless::Headless;
    bool mayStore() const override { return false; }
    // Keeps the callback instead of answering, so that the test can look at the request first and
    // refuse it afterwards.
    void askToStore(std::function<void(bool)> given) override { answer = given; }
    std::function<void(bool)> answer;
  } phone({640, 360});
  const Game game(phone, launch);
  stage::Driver driver(phone);
  EXPECT_TRUE(driver.step("until 获取读取权限"));
  phone.answer(false);
  EXPECT_TRUE(driver.step("until 读写权限获取失败") && driver.step("tapat 1 1"));
  EXPECT_TRUE(phone.ended);
}

TEST_F(Start, TheCoverOffersOnlyANewerVersionOfThisPlatform) {
  // Each path plays a site of its own: /refused lacks the result, /endless sends a version of
  // 10485760 digits, /broken is cut off JSON, and /missing below is not served at all.
  LocalServer server({{"/newer/home/game/version",
                       R"({"result": true, "macos": {"version": "1.4.0", "download": "https://example.org/get"}})"},
                      {"/same/home/game/version",
                       R"({"result": true, "macos": {"version": "1.3.0"}, "android": {"version": "9.0.0"}})"},
                      {"/refused/home/game/version", R"({"macos": {"version": "1.4.0"}})"},
                      {"/endless/home/game/version",
                       R"({"result": true, "macos": {"version": ")" + std::string(10 << 20, '9') + "\"}}"},
                      {"/broken/home/game/version", "[1"}});
  // /newer comes last, so that its cover, the only one with an offer, is still open for the tap
  // after the loop.
  for (const std::string page : {"/same", "/refused", "/broken", "/endless", "/missing", "/newer"}) {
    replaceFile(dataFolder() / "service.json", R"({"site": ")" + server.url(page) + "\"}");
    startAtCover();
    // Without this, a cover that never asked would pass for one that rightly offers nothing.
    EXPECT_THAT(server.heard(), HasSubstr(page));
    EXPECT_EQ(reads("Ver. 1.3.0·"), page == "/newer") << page;
  }
  ASSERT_TRUE(plays("tap Ver. 1.3.0·最新版本：1.4.0·点击可下载"));
  EXPECT_THAT(play->host.browsed, testing::ElementsAre(testing::MatchesRegex("https://example.org/get\\?[0-9]+")));
}

TEST(WindowModes, FollowTheScreen) {
  // The window is 16 to 10 inside the scaled screen: 1920x1080 at .5 gives 540 high and 540 * 1.6
  // = 864 wide. Upright, 540 is the width, and 540 / 1.6 = 337.5 is cut to 337.
  EXPECT_EQ(rateWindowSize({1920, 1080}, .5), (Size{864, 540}));
  EXPECT_EQ(rateWindowSize({1080, 1920}, .5), (Size{540, 337}));
  EXPECT_EQ(rateWindowSize({1280, 1024}, 1), (Size{1280, 800}));
  // A phone held upright is measured lying down: 1080 high, and 1080 * 16 / 9 = 1920 wide.
  EXPECT_EQ(mobileWindowSize({1080, 2400}, 16. / 9), (Size{1920, 1080}));
}

TEST(QrCode, HasItsFinderInAWhiteBorderAndAGreyStrip) {
  const stage::Surface code = makeQRCode("逐鹿", 300);
  const stage::Box box = stage::boxOf(code.get());
  // The grey strip adds 5 columns at the right of the square code, so column h is its first.
  EXPECT_EQ(box.w, box.h + 5);
  // With a white border of 10 pixels, row 10 is the first of the finder: column 9 is still white,
  // column 10 black.
  const unsigned* row = stage::pixelRow(code.get(), 10);
  EXPECT_EQ(row[9], 0xFFFFFFFF);
  EXPECT_EQ(row[10], 0xFF000000);
  EXPECT_EQ(row[int(box.h)], 0xFF808080);
  EXPECT_FALSE(makeQRCode("", 300) || makeQRCode("逐鹿", 0));
}

}  // namespace
