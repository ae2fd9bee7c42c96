/*
 * Edits scenarios without a running game: the fixture reads the first listed scenario into a story
 * of its own and opens the list windows of officers, families and treasures on it. The player's
 * own lists, NewHeroInfo and NewItemInfo, are files beside the scenario, from which entries are
 * copied into it. The last tests go through the cover's editor and a real game instead, to check
 * saving and the loss of leaders.
 */
#include "screens/editors/scenario_lists.hpp"

#include "realm/game/editing/scenario_records.hpp"
#include "screens/account/online.hpp"
#include "screens/application.hpp"
#include "screens/games/begin.hpp"
#include "screens/games/shelves.hpp"
#include "store/custom_lists.hpp"
#include "store/story.hpp"
#include "support/local_server.hpp"

namespace {

class ScenarioLists : public ApplicationTest {
 protected:
  void SetUp() override {
    startAtCover();
    ASSERT_TRUE(plays("size 1280x800"));
    edited = readGame(listScenarios().all.at(0).path).story;
  }
  // The windows hold references to the edited story, so the game has to go before the member
  // edited is destroyed.
  ~ScenarioLists() override { play.reset(); }
  // Hides the fixture's usual story, which would ask for a running game.
  StoryInfo& story() const { return *edited; }

  std::shared_ptr<StoryInfo> edited;  // no game runs meanwhile
};

TEST_F(ScenarioLists, AnOwnOfficerIsMadeAddedAndDeleted) {
  // Emptied first, so that selecting all adds just the officer made here: one more than before.
  ASSERT_EQ(NewHeroInfo().clear(), "");
  const std::size_t before = story().heroes.size();
  int changes = 0;
  openScenarioHeroes(story(), [&] { ++changes; });
  // 清空 undoes the first 全选, which is why the list of those selected is empty and everything has to
  // be selected again.
  ASSERT_TRUE(plays(
      "tap 自建\ntap 新建\nkey Return\nuntil 编辑人物\ntap confirm\ngone 编辑人物\nkey Escape\ntap 添加\n"
      "tap 从自建人物添加\ntap 全选\ntap 清空\ntap 只看已选\nuntil 暂无合适的人选\ntap 只看未选\ntap 全选\ntap 确定\n"
      "until 已成功添加人物1位\nkey Return"));
  EXPECT_EQ(story().heroes.size(), before + 1);
  ASSERT_TRUE(
      plays("tap 韩信\ntap 筛选\nkey Escape\ntap 查看\nuntil 履历\nkey Escape\ntap 删除\nuntil "
            "是否删除人物【韩信】\ntap 确定\nuntil 已成功删除"));
  EXPECT_EQ(story().heroes.size(), before);
  EXPECT_EQ(changes, 1);
}

TEST_F(ScenarioLists, APackIsDownloadedAndItsOfficersAreAddedAsStored) {
  HeroRow guest;
  guest.ID = "PK1"_id;
  guest.Name = "客";
  guest.BirthRound = -9000;
  guest.DeathRound = -7000;
  ASSERT_EQ(NewHeroInfo().clear(), "");
  ASSERT_EQ(NewHeroInfo().add(guest), "");
  // The pack is the player's own list file itself, read after the guest was added to it.
  const std::string pack = readFile(dataAssetFolder() / "game/hero.sqlite").value();
  // Filled only after the server has started, since it needs the server's address. The handler
  // holds it by reference and sees the later value.
  std::string listing;
  LocalServer site([&](const LocalServer::Request& request) {
    // A path that ends in "heros" gets the listing, any other the pack.
    return LocalServer::Answer{.body = request.path.ends_with("heros") ? listing : pack};
  });
  listing = R"({"result": 1, "heros": [{"name": "门客", "url": ")" + site.url("/pack") + "\"}]}";
  onlineState().settings.site = onlineState().settings.service = site.url("/");

  openScenarioHeroes(story());
  ASSERT_TRUE(
      plays("tap 添加\ntap 从在线人物库添加\nuntil 门客\ntap 门客\nuntil 只看已选\ntap 全选\ntap 确定\nuntil 1位民众"));
  // The far-off birth round must come through the download and the adding unchanged.
  EXPECT_EQ(story().heroes[guest.ID]->BirthRound, guest.BirthRound);
}

TEST_F(ScenarioLists, AFamilyIsMadeAndNamed) {
  openScenarioFamilies(story());
  ASSERT_TRUE(plays("tap 新建\ntap 名称\ntype 丰沛\ntap 确定\nuntil 丰沛"));
  EXPECT_EQ(std::prev(story().families.end())->Family, "丰沛");
}

TEST_F(ScenarioLists, ATreasureIsMadeWithoutMarkingTheScenarioAsEdited) {
  const std::size_t before = story().items.size();
  openScenarioItems(story());
  // The names of the style and the icon are taken from the data, so the script does not depend on
  // what the lists start with.
  ASSERT_TRUE(plays("tap 新建\ntype 新剑\ntap 确定\ntap " + story().reference.item_style.begin()->Name + "\ntap " +
                    getItemIconList().rows.at(0).Name + "\nuntil 编辑宝物\ntap S1\ntap confirm\nuntil 改动"));
  EXPECT_EQ(story().items.size(), before + 1);
  EXPECT_FALSE(story().config->rules.modify_data > 0);
}

TEST_F(ScenarioLists, AnOwnTreasureIsMadeAddedAndDeleted) {
  ASSERT_EQ(NewItemInfo().clear(), "");
  openScenarioItems(story());
  ASSERT_TRUE(plays("tap 自建宝物\ntap 新建\ntype 新剑\ntap 确定\ntap " + story().reference.item_style.begin()->Name +
                    "\ntap " + getItemIconList().rows.at(0).Name +
                    "\nuntil 编辑宝物\ntap S1\ntap confirm\nuntil 改动\nkey Escape\ntap 新剑\ntap 加入剧本\n"
                    "until 已加入剧本\nkey Return\ntap 加入剧本\nuntil 已在剧本之中\nkey Return"));
  // The own list and the scenario know the treasure by the same ID, so it can be looked up in
  // both.
  const Id made = NewItemInfo().list().rows.at(0).ID;
  EXPECT_TRUE(story().items[made]->CityID);
  ASSERT_TRUE(plays("tap 删除\ntap 确定\nuntil 还没有自建宝物"));
  // Deleting from the own list leaves the copy in the scenario alone.
  EXPECT_TRUE(story().items[made]);
}

TEST_F(ScenarioLists, TheShippedScenarioIsNeverWrittenAndAFailedSaveLosesNothing) {
  const auto shipped = readFile(getFilePath2("data/Qv03.sqlite"));
  // A plain file under the folder's name keeps the scenario from being saved until it is removed
  // below.
  ASSERT_FALSE(replaceFile(customFolder(), "a file where the folder should be"));
  ASSERT_TRUE(
      plays("tap 新的征途\ntap 编辑剧本\ntap row0.delete_influence\ntap 确定\nkey Return\ntap 保存剧本\n"
            "until 保存失败。\nkey Return\nuntil 共30家势力"));
  std::filesystem::remove(customFolder());
  // Two saves and one file in the folder: the second save replaces the first instead of adding
  // another.
  ASSERT_TRUE(plays("tap 保存剧本\nuntil 保存成功。\nkey Return\ntap 保存剧本\nuntil 保存成功。"));
  EXPECT_TRUE(readFile(getFilePath2("data/Qv03.sqlite")) == shipped);
  EXPECT_EQ(getFileListing(customFolder()).size(), 1u);
}

TEST_F(ScenarioLists, AGameGoesOnWithoutTheLeadersOfItsArmies) {
  ASSERT_TRUE(plays("start Z36"));
  // Armies led by their faction's own leader are passed over; the others lose theirs, and one
  // round later each army must have a leader again.
  for (Army army : game().story().armies.all())
    if (army.Leader() != army.influence().Leader()) deleteScenarioHero(army.Leader());
  EXPECT_TRUE(plays("rounds 1"));
  for (Army army : game().story().armies.all()) EXPECT_TRUE(army.Leader()) << army->ID.text();
}

}  // namespace
