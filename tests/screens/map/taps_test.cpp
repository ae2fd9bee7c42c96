// What a tap on the map opens, and what it picks while a path is being chosen.
#include "realm/affairs/map/fog.hpp"
#include "realm/world/ways/grid.hpp"
#include "screens/city/city_window.hpp"
#include "screens/facilities/facilities.hpp"
#include "screens/map/affairs.hpp"
#include "screens/map/map_fixture.hpp"
#include "screens/map/tap_selection.hpp"
#include "screens/palace/palace.hpp"
#include "screens/places/places.hpp"

namespace {

using Affairs = MapTest;
using Taps = MapTest;

// The same place is given each look in turn, first under the player's faction and then under the
// other. A case with no third value expects no window from the other owner, only the refusal.
TEST_F(Affairs, GoByLookAndOwner) {
  constexpr const char* notTaken = "主公，此地须占领后才能查看。";
  struct Case {
    Id look;
    PlaceOpener own, other = nullptr;
  };
  const City place = realm.city("C3", han);
  for (const Case& c : {Case{"L10"_id, &openTown, &openTown},
                        {"L81"_id, &openMine},
                        {"L13"_id, &openLandmark},
                        {"N112"_id, &openCamp},
                        {"N105"_id, &openCityWindow, &openCityWindow},
                        {"L11"_id, &openCityWindow, &openCityWindow}}) {
    place.LookID(c.look);
    place.InfluenceID(han->ID);
    EXPECT_EQ(getCityAffair(place).window, c.own) << c.look.text();
    place.InfluenceID(chu->ID);
    EXPECT_EQ(getCityAffair(place).window, c.other) << c.look.text();
    EXPECT_EQ(getCityAffair(place).message, c.other ? "" : notTaken) << c.look.text();
  }
  // A facility in another faction's city is refused with the name of that city, so the general
  // refusal above does not serve here.
  EXPECT_EQ(getCityAffair(realm.facility("C4", foreign, "L101"_id)).message, "主公，此地须占领【彭城】后才能查看。");
}

// Goes through every look of the reference table, so a row added there is checked without a change
// here. The place must turn up in its own tour exactly once: neither left out nor listed twice.
TEST_F(Affairs, NeverOpenOnAnotherCity) {
  const City place = realm.city("C3", han);
  for (const CityLookRow& look : story.reference.city_look) {
    place.LookID(look.ID);
    ASSERT_TRUE(getCityAffair(place).window) << look.ID.text();
    EXPECT_EQ(std::ranges::count(getCityTour(place), place), 1) << look.ID.text();
  }
  place.LookID("L2"_id);
  EXPECT_EQ(getCityTour(place), (std::vector{capital, place}));
}

TEST_F(Affairs, PalaceAndExaminationHallWaitForTheirLord) {
  const City second = realm.city("C3", han);
  const City hall = realm.facility("C4", second, "L501"_id), palace = realm.facility("C5", second, "L500"_id);
  EXPECT_EQ(getCityAffair(hall).message, "君主需在本城才能举办殿试。");
  king.Position(second->ID);
  EXPECT_EQ(getCityAffair(hall).window, &openExaminationHall);
  // The king still stands in the second city, so this refusal comes from the faction's own mark
  // and not from where he is.
  han.edit().extra.palace_examination = 1;
  EXPECT_EQ(getCityAffair(hall).message, "本年度的殿试已经结束。");

  EXPECT_EQ(getCityAffair(palace).message, "天子尚不在本城，此宫暂不能开放。");
  // With a further L500 in the capital, the affair of the one in the second city becomes an offer
  // to pull it down. Its look must be another once that is confirmed.
  realm.facility("C6", capital, "L500"_id);
  open();
  showCityAffair(palace, game());
  EXPECT_TRUE(plays("until 是否拆除\ntap 确定\nuntil 皇宫已被拆除"));
  EXPECT_NE(palace->LookID, "L500"_id);
}

// Works on bare pairs of kind and id; no army A1 is made. With the wish set the facility drops out
// of the list, unless it is the only thing there, as otherwise the tap would find nothing.
TEST_F(Taps, PassOverFacilitiesIfWished) {
  const City tower = realm.facility("C3", capital, "L77"_id, R"({"PositionX": 3200, "PositionY": 3200})");
  const MapItem city{MapItem::city, capital->ID}, facility{MapItem::city, tower->ID}, army{MapItem::army, "A1"_id};
  const std::vector all{city, facility, army};
  EXPECT_EQ(selectable(story, all), all);
  han.edit().extra.counsellor_city_click = 1;
  EXPECT_EQ(selectable(story, all), (std::vector{city, army}));
  EXPECT_EQ(selectable(story, {facility}), std::vector{facility});
}

TEST_F(Taps, FindNothingUnderFog) {
  const Army enemy = fieldArmy("A1", foreign, {3968, 3264});
  story.config->ShowMask = 1;
  story.config->MaskArea = "46,56";
  open();
  MapScene& scene = myMainGame()->scene();
  EXPECT_EQ(scene.itemsAt(capital.point()).size(), 1);
  for (const MapPoint point : {foreign.point(), enemy.point()}) EXPECT_TRUE(scene.itemsAt(point).empty());
  clearAllMask(story);
  // The scene is refreshed, and the refresh brought to its end, before it is asked again about the
  // same two points.
  scene.refresh().finish();
  for (const MapPoint point : {foreign.point(), enemy.point()}) EXPECT_EQ(scene.itemsAt(point).size(), 1);
}

TEST_F(Taps, OnSeveralThingsAskWhichIsMeant) {
  fieldArmy("A1", capital, capital.point());
  open();
  // Ten map points above the spot that city and army share, which is five dots on this stage.
  const std::string tap = tapAt({3200, 3190});
  EXPECT_TRUE(plays(tap + "until 选择对象\ntap A1军\nuntil 变更路线\n" + tap + "tap 南郑\nuntil 守军"));
  EXPECT_FALSE(reads("变更路线"));
}

// Gathers what the choice of a path reports. An entry without a value is an answer too: the choice
// was made and came to nothing. An empty list means that the callback was never called. The tests
// below rely on this difference.
class PathOrder : public MapTest {
 protected:
  std::vector<std::optional<PathChoice>> answers;
  static constexpr MapPoint start{2816, 3008}, ground{3552, 3360};

  void ask(std::vector<PathTarget> kinds) {
    answers.clear();
    initMoveContainer({start, std::move(kinds), 0, [this](auto& choice) { answers.push_back(choice); }});
  }
};

// Each order is ended by one tap, and ask() empties the list, so at(0) is the answer to the latest
// order and throws if there was none. An order without kinds takes an army as well.
TEST_F(PathOrder, PicksOnlyWhatItsKindsAllow) {
  const Army enemy = fieldArmy("A1", foreign, {3584, 2816});
  open();
  ask({PathTarget::city, PathTarget::army});
  EXPECT_TRUE(plays(tapAt(foreign.point())));
  EXPECT_EQ(answers.at(0)->city, foreign->ID);
  ask({});
  EXPECT_TRUE(plays(tapAt(enemy.point())));
  EXPECT_EQ(answers.at(0)->army, enemy->ID);
  ask({PathTarget::city});
  EXPECT_TRUE(plays(tapAt(enemy.point())));
  // An army was tapped where only a city will do: the callback is called, but with no choice in
  // it.
  EXPECT_FALSE(answers.at(0));
  ask({PathTarget::point});
  EXPECT_TRUE(plays(tapAt(foreign.point())));
  // Only a point was asked for, so the city under the tap is passed over and its coordinates come
  // back, within three map points.
  EXPECT_LT(distance(answers.at(0)->point.value(), foreign.point()), 3);
  EXPECT_FALSE(global().myArmyMoveStatus);
  EXPECT_TRUE(global().winContainer.visible);
}

TEST_F(PathOrder, ARouteCountsWhenItsFlagIsTapped) {
  open();
  ask({});
  // The second tap replaces the route of the first, and the button that otherwise ends the turn
  // does nothing while a path is being chosen.
  EXPECT_TRUE(plays(tapAt({3300, 2800}) + tapAt(ground) + "tap 执行"));
  EXPECT_TRUE(answers.empty());
  EXPECT_FALSE(reads("是否执行"));
  EXPECT_TRUE(plays("tap flag"));
  // A cell is 64 map points wide: 3552 / 64 = 55.5 and 3360 / 64 = 52.5 give cell 55, 52.
  EXPECT_EQ(answers.at(0)->path.back(), (MoveCell{55, 52}));

  ask({PathTarget::route});
  // The middle of cell 59, 46, which touches the corner where the city's point lies: 59 * 64 + 32
  // = 3808 and 46 * 64 + 32 = 2976.
  const std::string flag = tapAt({3808, 2976});
  EXPECT_TRUE(plays(flag + flag + "until 是否攻击【彭城】\ntap 取消\n" + flag + "tap 确定"));
  // Declining the attack gave no answer and kept the route, so one more tap on the flag was enough
  // to be asked again.
  ASSERT_EQ(answers.size(), 1u);
  EXPECT_EQ(answers[0]->city, foreign->ID);
  EXPECT_TRUE(answers[0]->attack);
}

// The place lies right on the goal. The second tap must settle the route without a question, and
// the answer must name no city.
TEST_F(PathOrder, WhatNoArmyCanEnterDoesNotHoldUpARoute) {
  realm.city("C3", han, R"({"Name": "沮", "LookID": "L10", "PositionX": 3552, "PositionY": 3360})");
  open();
  ask({PathTarget::route});
  EXPECT_TRUE(plays(tapAt(ground) + tapAt(ground)));
  ASSERT_EQ(answers.size(), 1u);
  EXPECT_FALSE(answers[0]->city);
}

TEST_F(PathOrder, EndsWithoutAnAnswerAtTheBackKeyOrWhereThereIsNoWay) {
  // Blocks column 47 in all 100 rows. The start lies in column 44 (2816 / 64) and the goal in
  // column 55, so no way leads around.
  for (int row = 0; row < 100; ++row) changeMapMatrix(story, row * 100 + 47, terrain::blocked);
  open();
  ask({});
  EXPECT_TRUE(plays("right\n" + tapAt(ground)));
  EXPECT_FALSE(global().myArmyMoveStatus);
  ask({});
  EXPECT_TRUE(plays(tapAt(ground) + "tap 此路不通或路程太远。"));
  EXPECT_FALSE(global().myArmyMoveStatus);

  // A path that is only shown, not asked for. The tap on the city puts it away and is used up by
  // that: no window of the city opens.
  showArmyPath2({{50, 50}}, {});
  EXPECT_TRUE(plays(tapAt(foreign.point())));
  EXPECT_FALSE(global().myArmyMoveStatus);
  EXPECT_TRUE(answers.empty());
  EXPECT_TRUE(global().winContainer.children().empty());
}

}  // namespace
