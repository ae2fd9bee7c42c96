// Starting, saving and loading where files or accounts are not as they should be. The usual ways: tests/plays/.
#include "screens/application.hpp"
#include "screens/games/begin.hpp"
#include "screens/games/saving.hpp"
#include "screens/games/shelves.hpp"
#include "store/factions.hpp"
#include "toolkit/global/texts.hpp"
#include "toolkit/realm_map/realm_names.hpp"

namespace {

namespace fs = std::filesystem;

class Games : public ApplicationTest {
 protected:
  static inline const std::string saveAnew = "key F8\nkey S\nkey Return\n";
  static fs::path onlySave() {
    const auto files = getFileListing(saveFolder());
    EXPECT_EQ(files.size(), 1u);
    return files.at(0);
  }
  static void logIn(const std::string& serial) { global().myMember.MemberSn = global().myMember.MemberID = serial; }
};

TEST_F(Games, EveryNewGameHasItsOwnSeedWhichFollowsFromThatOfTheLaunch) {
  const auto seedOfNewGame = [&] {
    const GameFile scenario = readGame("data/Qv03.sqlite");
    startGame(scenario, watcher);
    return scenario.story->random.state;
  };
  start();
  const auto first = seedOfNewGame();
  EXPECT_NE(seedOfNewGame(), first);
  start();
  EXPECT_EQ(seedOfNewGame(), first);
  ++launch.seed;
  start();
  EXPECT_NE(seedOfNewGame(), first);
}

TEST_F(Games, ALoadedGameGoesOnAsTheSavedOneDid) {
  start();
  ASSERT_TRUE(plays("start\nrounds 1\n" + saveAnew + "until 存档已完成。\nrounds 2"));
  const auto played = game().kept();
  ASSERT_TRUE(plays("key F8\nkey L\nkey 2\nkey Return\nkey Return\ngone 加载地图\nrounds 2"));
  ASSERT_NE(&story(), played.get());
  EXPECT_EQ(global().dataStoryInfoURL, onlySave());
  played->config->SaveTime = story().config->SaveTime;
  EXPECT_EQ(describe(compare(*played, story())), "");
}

TEST_F(Games, AFaultLeavesTheRunningGameAmongTheSavesAndThoseAsTheyWere) {
  start();
  rescueGame();
  EXPECT_TRUE(getFileListing(saveFolder()).empty()) << "no game is open";
  ASSERT_TRUE(plays("skip\nstart Z36"));
  rescueGame();
  const fs::path first = onlySave();
  const std::optional<std::string> bytes = readFile(first);
  story().player().edit().Money = 7;
  rescueGame();
  EXPECT_EQ(readFile(first), bytes);
  const auto saves = getFileListing(saveFolder());
  ASSERT_EQ(saves.size(), 2u);
  EXPECT_EQ(describe(compare(*readGame(saves[saves[0] == first]).story, story())), "");
}

TEST_F(Games, DamagedAndForeignFilesSaySoAndLeaveTheRunningGameAlone) {
  start();
  logIn("one");
  ASSERT_TRUE(plays("start\n" + saveAnew + "until 存档已完成。\nkey Return"));
  const StoryInfo* running = &story();
  const fs::path file = onlySave();
  EXPECT_TRUE(readGame(file).story);
  logIn("another");
  EXPECT_TRUE(plays("key L\nuntil 无法读取\nuntil 其他账号\nkey Return\ntap 其他账号\nright"));

  ASSERT_EQ(saveData(story(), file), "");
  fs::resize_file(file, fs::file_size(file) / 2);
  const std::string damaged = readGame(file).error;
  ASSERT_NE(damaged, "");
  EXPECT_TRUE(plays("key L\nuntil " + damaged + "\nkey Return"));
  EXPECT_EQ(global().infoContainer.children().size(), 1u);
  EXPECT_TRUE(plays("key Return\nkey Delete\ntap 取消"));
  EXPECT_TRUE(exists(file));
  EXPECT_TRUE(plays("key Delete\ntap 确定\nrounds 1\nuntil 八月中旬"));
  EXPECT_FALSE(exists(file));
  EXPECT_EQ(&story(), running);
}

TEST_F(Games, OverwritingAsksAndKeepsTheFilesName) {
  start();
  ASSERT_TRUE(plays("start\n" + saveAnew + "until 存档已完成。\nrounds 1"));
  const fs::path file = onlySave();
  ASSERT_TRUE(plays("key F8\nkey S\nkey Down\ntap 覆盖\ntap 取消\nwait 2000"));
  EXPECT_EQ(loadSummary(file).story->round(), story().round() - 1);
  ASSERT_TRUE(plays("tap 覆盖\ntap 确定\nuntil 存档已完成。"));
  EXPECT_EQ(onlySave(), file);
  EXPECT_EQ(loadSummary(file).story->round(), story().round());
}

TEST_F(Games, FailedSavesAreToldAndTheGameGoesOn) {
  start();
  fs::remove(saveFolder());
  ASSERT_FALSE(replaceFile(dataFolder() / "save", "a file where the folder should be"));
  create_directories(autoSaveFile(0) / "in the way");
  EXPECT_TRUE(plays("start\n" + saveAnew + "until 存档失败，原有存档未变。\nkey Return"));
  EXPECT_TRUE(global().infoContainer.children().empty());
  EXPECT_TRUE(plays("until 新存档\nright\nright\ntap 执行\ntap 确定\nuntil 自动保存失败\nkey Return\nuntil 八月中旬"));
}

TEST_F(Games, CustomScenariosStandBesideTheShippedOnes) {
  startAtCover();
  const GameFile own = readGame("data/Qv03.sqlite");
  own.story->config->StoryName = "大泽乡";
  own.story->config->StoryIntroduction = "";
  for (Influence faction : own.story->influences.all()) faction.edit().Selectable = faction->ID == "Z5"_id;
  ASSERT_EQ(saveData(*own.story, customFolder() / "2.sqlite"), "");
  ASSERT_FALSE(replaceFile(customFolder() / "1.sqlite", "no database"));
  EXPECT_TRUE(plays("tap 新的征途\nkey Down\nkey Return\ntap 剧本无法读取。"));
  EXPECT_FALSE(global().runningGame);
  ASSERT_TRUE(plays("key Down\nkey Return\nwait 500\nkey Down\nkey Return\ngone 加载地图\nwait 500"));
  EXPECT_EQ(story().config->StoryName, "大泽乡");
  EXPECT_EQ(story().player()->ID, "Z5"_id);
  EXPECT_TRUE(global().openningContainer.children().empty());
  EXPECT_FALSE(reads("跳过"));
}

TEST_F(Games, TheNamesOfAForeignScenarioAreWordsAndNothingElse) {
  start();
  const GameFile foreign = readGame("data/Qv03.sqlite");
  const std::string trap = "<font color='#FF0000'>%s{}\n\"'&" + std::string(500, 'x');
  for (Hero hero : foreign.story->heroes.all()) hero.edit().Name = trap;
  for (City city : foreign.story->cities.all()) city.edit().Name = trap;
  for (Army army : foreign.story->armies.all()) army.edit().Name = trap;
  for (Item item : foreign.story->items.all()) item.edit().Name = trap;
  for (Influence faction : foreign.story->influences.all())
    faction.edit().InfluenceName = faction.edit().FlagName = trap;
  ASSERT_EQ(saveData(*foreign.story, dataAssetFolder() / "data/Qv03.sqlite"), "");
  ASSERT_TRUE(plays("start Z36"));
  for (const char* window : {"F3", "F4", "F5", "F6", "F7"}) {
    ASSERT_TRUE(plays(std::string("key ") + window + "\nwait 300"));
    EXPECT_TRUE(reads("＜font color=")) << window;
    ASSERT_TRUE(plays("key Escape"));
  }
  EXPECT_TRUE(plays("rounds 2"));
}

TEST_F(Games, TheShippedScenarioHasAWordForEveryFactionAndAParagraphForEveryChapter) {
  const Loaded scenario = loadSummary("data/Qv03.sqlite");
  const auto prospects = readTexts("FACTION.Qv03:");
  for (Influence faction : getAllInfluence2Show(*scenario.story))
    EXPECT_TRUE(prospects.contains(faction->ID.text())) << faction->InfluenceName;
  for (const auto& [firstWords, chapter] : readTexts("OPENING.Qv03:"))
    EXPECT_THAT("\n" + scenario.story->config->StoryIntroduction, testing::HasSubstr("\n" + firstWords));
}

TEST(SpokenTime, IsShorterTheNearerItIs) {
  const std::pair<const char*, const char*> cases[] = {{"2025-03-01 00:05:59", "今天 00:05"},
                                                       {"2025-02-28 23:12:00", "昨天 23:12"},
                                                       {"2025-02-27 09:07:02", "2月27日 09:07"},
                                                       {"2024-03-01 09:07:02", "2024年3月1日"},
                                                       {"long ago", "long ago"}};
  for (const auto& [time, spoken] : cases) EXPECT_EQ(spokenTime(time, {2025, 3, 1, 8, 0, 0}), spoken);
}

TEST(RealmNames, StandWithinTheirLandEvenWhenItLiesAroundAnother) {
  const auto holderAt = [](double x, double y) { return std::hypot(x - 200, y - 200) < 90 ? "Z2"_id : "Z1"_id; };
  const auto places = findNamePlaces(400, 400, holderAt);
  ASSERT_EQ(places.size(), 2u);
  EXPECT_EQ(places[0].holder, "Z1"_id);
  for (const NamePlace& place : places)
    for (double off : {-30, 30}) EXPECT_EQ(holderAt(place.x + off, place.y + off), place.holder);
}

}  // namespace
