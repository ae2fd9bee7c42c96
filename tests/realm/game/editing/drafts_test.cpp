#include <gtest/gtest.h>

#include "realm/affairs/map/fog.hpp"
#include "realm/game/editing/army_draft.hpp"
#include "realm/game/editing/city_draft.hpp"
#include "realm/game/editing/faction_draft.hpp"
#include "realm/game/editing/played_faction.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/city/troop_kinds.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/faction/watcher.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/ways/cache.hpp"
#include "realm/world/ways/grid.hpp"
#include "store/actions.hpp"
#include "store/check.hpp"
#include "support/small_realm.hpp"

namespace {

template <class Input> Input inputOf(const EditDraft& draft, const char* name) {
  return std::get<Input>(draft.field(name).input());
}
void enter(const EditDraft& draft, const char* name, double value) { inputOf<AmountInput>(draft, name).set(value); }
void write(const EditDraft& draft, const char* name, const char* text) { inputOf<TextInput>(draft, name).set(text); }
void choose(const EditDraft& draft, const char* name, const std::string& entry) {
  const auto input = inputOf<ChoiceInput>(draft, name);
  const auto found = std::ranges::find(input.choices, entry, &EditChoice::name);
  ASSERT_TRUE(found != input.choices.end()) << entry;
  input.set(*found);
}

class Editing : public testing::Test {
 protected:
  bool endsAchievements() const { return story.config->rules.modify_data > 0; }
  bool isRestyled() const { return story.config->rules.modify_preference > 0; }
  void hideTheMap() {
    story.config->ShowMask = 1;
    story.config->MaskArea = "0";
    for (int tile = 1; tile < story.config->MapColumns * story.config->MapRows; ++tile)
      story.config->MaskArea += "," + std::to_string(tile);
  }

  SmallRealm realm;
  StoryInfo& story = realm.story;
  const Influence han =
      realm.player("Z1", R"({"InfluenceName": "汉", "FlagName": "汉", "Color": "0xFF0000", "TextColor": "0x000000"})");
  const City capital = realm.city("C1", han, R"({"People": 8000, "Tax": 25})");
  const Army army =
      realm.army("A1", realm.ruler("H1", capital), R"({"Experience": 1200, "ArmyStyle": "B002,,B002,,"})");
};

TEST_F(Editing, NothingIsWrittenBeforeApplyingAndAValuePutBackIsNoChange) {
  const std::string before = checksum(story);
  FactionDraft faction(han);
  ArmyDraft troops(army);
  CityDraft city(capital);
  enter(city, "tax", 40);
  enter(city, "tax", 25);
  write(city, "city_name", "");
  for (const EditDraft* draft : std::initializer_list<const EditDraft*>{&faction, &troops, &city})
    EXPECT_EQ(draft->why(), "尚未有任何修改。");

  enter(faction, "money", 5);
  enter(troops, "armycount", 7);
  enter(city, "people", 9);
  city.fillValues();
  city.fillGoods("S5"_id);
  EXPECT_EQ(checksum(story), before);
}

TEST_F(Editing, NamesColoursAndFogKeepTheAchievementsAndMoneyEndsThem) {
  hideTheMap();
  FactionDraft looks(han);
  EXPECT_EQ(looks.paint(FactionDraft::FlagPart::cloth, "0x000000"), "旗色和字色不能选择同一种颜色。");
  EXPECT_EQ(looks.paint(FactionDraft::FlagPart::cloth, "0x006600"), "");
  write(looks, "influence_name", "");
  EXPECT_EQ(looks.why(), "国号不能为空。");
  write(looks, "influence_name", "大汉");
  looks.clearsFog = true;
  EXPECT_EQ(looks.apply(), (ChangeLines{"修改国号为“大汉”。", "修改旗色。", "清除迷雾100片。"}));
  EXPECT_EQ(han->Color, "0x006600");
  EXPECT_TRUE(isRestyled());
  EXPECT_FALSE(endsAchievements());

  han.edit().Money = 999999000;
  FactionDraft gift(han);
  gift.clearsFog = true;
  EXPECT_EQ(gift.why(), "尚未有任何修改。");
  EXPECT_EQ(inputOf<AmountInput>(gift, "money").max, 999);
  enter(gift, "money", 999);
  EXPECT_EQ(gift.apply(), ChangeLines{"增加金钱999。"});
  EXPECT_EQ(han->Money, 999999999);
  EXPECT_TRUE(endsAchievements());
}

TEST_F(Editing, AnArmysNewStatusLastsAndLeavesItsMoraleAsSet) {
  ArmyDraft draft(army);
  choose(draft, "status", "鼓舞");
  enter(draft, "morale", 30);
  enter(draft, "experience", 1400);
  EXPECT_EQ(draft.apply(), (ChangeLines{"部队经验值增加200。", "部队士气值减少50。", "部队状态更改为鼓舞。"}));
  EXPECT_EQ(army->Morale, 30);
  EXPECT_EQ(army->Status, armyStatus::encouraged);
  EXPECT_GT(army->extra.army_status_days, 1);
}

TEST_F(Editing, MainTroopsNeedAKindAndRoomAndAnArmyNeedsMen) {
  army.edit().ArmyCount = {0, 0, 500, 0, 0};
  ArmyDraft alone(army);
  choose(alone, "armystyle", "无");
  EXPECT_EQ(inputOf<RefusedInput>(alone, "armycount").why, "请先设置部队兵种。");
  EXPECT_EQ(alone.why(), "部队不能没有士兵。");

  army.edit().ArmyCount[armySlot::leader] = 100;
  ArmyDraft guarded(army);
  EXPECT_EQ(inputOf<AmountInput>(guarded, "armycount").max, alone.roomForMainTroops() - 100);
  choose(guarded, "armystyle", "无");
  EXPECT_EQ(guarded.why(), "");
  EXPECT_EQ(guarded.apply(), (ChangeLines{"部队兵种已成功调整。", "部队兵力已成功调整。"}));
  EXPECT_EQ(army->ArmyCount[armySlot::main], 0);
}

TEST_F(Editing, ACityTellsItsChangesInOrder) {
  const std::vector<Id> ores = CityDraft(capital).goodsOf("S5"_id);
  setCitySpeciality2Name(capital, ores.at(0), 150000);
  CityDraft draft(capital);
  const EditChoice kind = inputOf<ChoiceInput>(draft, "city_armystyle").choices.at(1);
  std::get<AmountInput>(draft.stockOf(ores.at(0)).input()).set(0);
  std::get<AmountInput>(draft.stockOf(ores.at(1)).input()).set(500);
  choose(draft, "city_armystyle", kind.name);
  choose(draft, "city_earth", "2.0");
  write(draft, "intro", "新都");
  enter(draft, "tax", 10);
  enter(draft, "people", 20000);
  EXPECT_EQ(draft.apply(), (ChangeLines{"成功修改城市人口增加“12000”。", "成功修改城市税率减少“15%”。",
                                        "成功修改城市土质为“2”。", "成功增加城市兵种“" + kind.name + "”。",
                                        "成功修改城市特产【" + ores[1].text() + "】增加“500”。",
                                        "成功修改城市特产【" + ores[0].text() + "】减少“15.0万”。"}));
  EXPECT_EQ(capital->Introduction, "新都");
  EXPECT_TRUE(isHaveArmyStyle(capital, kind.id));
  EXPECT_FALSE(isHaveCitySpeciality(capital, ores[0]));
  EXPECT_TRUE(endsAchievements());
  EXPECT_FALSE(isRestyled());
}

TEST_F(Editing, FillingGoodsRaisesOneStyleAndLowersNothing) {
  const std::vector<Id> ores = CityDraft(capital).goodsOf("S5"_id);
  setCitySpeciality2Name(capital, ores.at(0), 150000);
  CityDraft draft(capital);
  draft.fillGoods("S5"_id);
  draft.apply();
  EXPECT_EQ(getCitySpecialityCount2Name(capital, ores[0]), 150000);
  EXPECT_EQ(getCitySpecialityCount2Name(capital, ores.at(1)), 99999);
  EXPECT_EQ(getCitySpeciality(capital).size(), ores.size());
}

TEST_F(Editing, OnlySmallPlacesMoveNearbyOverTheirOwnTerrain) {
  EXPECT_EQ(CityDraft(capital).moveTo(capital.point()), "此据点不能移动坐标。");
  const City mine = realm.city("C2", han, R"({"LookID": "L20", "PositionX": 500, "PositionY": 500})");
  changeMapMatrix(story, getMoveIndex(story, {900, 900}), terrain::water);
  CityDraft draft(mine);
  EXPECT_EQ(draft.moveTo({1500.9, 500}), "");
  EXPECT_EQ(draft.moveTo({1501, 500}), "坐标距离太远。");
  EXPECT_EQ(draft.moveTo({900, 900}), "坐标位置不能使用。");
  wayCache(story).citiesOfTile.resize(1);
  EXPECT_EQ(draft.apply(), ChangeLines{"成功修改城市坐标。"});
  EXPECT_EQ(mine->PositionX, 1500);
  EXPECT_TRUE(wayCache(story).citiesOfTile.empty());
  EXPECT_FALSE(endsAchievements());
}

TEST_F(Editing, WhoTakesOverIsJudgedByNoPlanAndHisVassalsBringGiftsAndHisOfficersServeHim) {
  const Influence chu = realm.faction("Z2"), vassal = realm.faction("Z3");
  const Hero old = realm.officer("H8", realm.city("C2", chu));
  setInfluenceLeague(vassal, chu->ID, 0, Tie::vassal);
  story.updateRound(1);
  PlayedFactionDraft toChu(story);
  toChu.target = {"楚", chu->ID};
  toChu.apply();
  EXPECT_GT(chu->extra.stop_annual_target, 0);
  EXPECT_TRUE(findAction(chu, actionStyle::tribute));
  EXPECT_TRUE(isOnlyService2Influence(old));
}

TEST_F(Editing, SwitchingResetsTheOldFactionAndUncoversTheNew) {
  const Influence chu = realm.faction("Z2", R"({"InfluenceName": "楚"})");
  const City seat = realm.city("C2", chu);
  realm.faction("Z3", R"({"isShow": 0})");
  hideTheMap();
  const auto offered = [](const PlayedFactionDraft& draft) {
    std::vector<Id> ids;
    for (const EditChoice& target : draft.targets()) ids.push_back(target.id);
    return ids;
  };

  PlayedFactionDraft toChu(story);
  ASSERT_EQ(offered(toChu), (std::vector{watcher, "Z2"_id}));
  EXPECT_EQ(toChu.why(), "请选择目标势力。");
  toChu.target = toChu.targets()[1];
  EXPECT_EQ(toChu.apply(), ChangeLines{"已经成功切换势力为“楚”"});
  EXPECT_TRUE(story.player() == chu);
  EXPECT_EQ(capital->extra.auto_soldier, 0);
  EXPECT_EQ(seat->extra.auto_soldier, 1);
  EXPECT_FALSE(isMasked(story, seat.point()));
  EXPECT_FALSE(getMaskArea(story).empty());
  EXPECT_TRUE(endsAchievements());

  PlayedFactionDraft toWatching(story);
  toWatching.target = toWatching.targets()[0];
  toWatching.apply();
  EXPECT_TRUE(getMaskArea(story).empty());
  EXPECT_EQ(offered(PlayedFactionDraft(story)), (std::vector{"Z1"_id, "Z2"_id}));
}

}  // namespace
