// The windows of the ruling house: naming, the examinations, the examination hall.
#include "screens/palace/palace.hpp"

#include "realm/affairs/life/birth.hpp"
#include "realm/throne/officer/palace_examination.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/skills.hpp"
#include "screens/map/map_fixture.hpp"
#include "screens/officers/naming.hpp"
#include "screens/palace/examinations.hpp"

namespace {

using RulingHouse = MapTest;

TEST_F(RulingHouse, ANewbornNeedsBothNamesOrKeepsThoseDrawn) {
  const Hero child = bearChild(king, realm.officer("H3", capital, R"({"Sex": "女"})"));
  // The drawn mother and child are set up first, then the sex is fixed, because the window's words
  // below are those for a son.
  child.edit().Sex = "男";
  const std::string drawn = child->Name;
  int continued = 0;
  open();
  openNaming(child, [&] { ++continued; });
  // Escape does not close the window: keep can still be tapped after it, and only that calls the
  // continuation.
  EXPECT_TRUE(plays("until 喜得麟儿\nkey Escape\ntap keep\ngone 喜得麟儿"));
  EXPECT_EQ(child->Name, drawn);
  EXPECT_EQ(continued, 1);

  openNaming(child, [&] { ++continued; });
  // 定名 is tapped three times: without a name it asks for the first, without a second name it asks
  // for that, and with both it announces the result.
  EXPECT_TRUE(
      plays("tap 定名\ntap 请替儿子取名\ntap select_name1\ntype 盈\nkey Return\ntap 定名\ntap 请替儿子取字\n"
            "tap select_name2\ntype 子满\nkey Return\ntap 定名\nuntil 夫君，我们的儿子以后就叫“张盈”了"));
  // Still 1 from the window before: the continuation waits until the announcement is dismissed.
  EXPECT_EQ(continued, 1);
  EXPECT_TRUE(plays("key Return"));
  EXPECT_EQ(continued, 2);
  EXPECT_EQ(child->Name2, "子满");
}

TEST_F(RulingHouse, ThePalaceExaminationCrownsAGraduateWhoIsThenEmployed) {
  const City hall = realm.facility("C3", capital, "L501"_id);
  Hero best;
  // The loop leaves best at the last officer, H199. Only he gets the quality and the skills below,
  // so that just one of a hundred equals passes.
  for (int number = 100; number < 200; ++number)
    best = realm.officer(
        fmt::format("H{}", number), capital,
        R"({"IdentityID": "I9", "isShow": 0, "Intelligence": 90, "Knowledge": 95, "PhotoPath": {"hero_origin": 9}})");
  best.edit().extra.quality = heroQuality::loyal;
  best.edit().extra.skill.assign(HERO_SKILL_MANAGE.begin(), HERO_SKILL_MANAGE.end());
  han.edit().Money = 300000;
  open();
  openExaminationHall(hall, game());
  EXPECT_TRUE(
      plays("tap 治臣\nuntil 合格者1人\nuntil 物资【毛笔】不足，需要100份。\nuntil 毛笔：乡校所产\nkey Escape"));
  // Exactly the goods of the price are delivered, and the hall is opened anew to hold the
  // examination that the lack of brushes prevented.
  receiveGoods(capital, PalaceExamination{hall}.price().goods);
  openExaminationHall(hall, game());
  EXPECT_TRUE(plays("tap 治臣\ntap 举行殿试\nuntil 【状元】张H199\nkey Escape"));

  openExaminations(capital, game());
  EXPECT_TRUE(plays("tap 章程\nuntil 六月武举科\nuntil 出缺\nkey Escape"));
  EXPECT_TRUE(plays("tap 三甲\ntap 张H199\ntap 授官\nuntil 已授官出仕"));
  EXPECT_EQ(best->IdentityID, HeroIdentity::official);
}

}  // namespace
