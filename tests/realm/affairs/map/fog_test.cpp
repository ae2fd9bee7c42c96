#include "realm/affairs/map/fog.hpp"

#include <gmock/gmock.h>

#include "realm/world/ways/grid.hpp"
#include "support/small_realm.hpp"

namespace {

// Ten by ten tiles of 640 points.
class Fog : public testing::Test, protected SmallRealm {
 protected:
  Fog() {
    for (int tile = 0; tile < 100; ++tile) story.map.add({1. * tile});
    story.config->ShowMask = 1;
    initMask(story);
  }
  std::vector<int> revealed() const {
    std::vector<int> tiles;
    const std::vector<bool> hidden = getMaskArea(story);
    for (int tile = 0; tile < std::ssize(hidden); ++tile)
      if (!hidden[size_t(tile)]) tiles.push_back(tile);
    return tiles;
  }
  const Influence han = player("Z1");
  const City home = city("C1", han);
};

TEST_F(Fog, LiftsFromTheTilesAroundAPlace) {
  struct Case {
    int x, y;
    std::vector<int> tiles;
  };
  for (const Case& c : {Case{960, 960, {11, 12, 21, 22}},
                        {959, 959, {0, 1, 10, 11}},
                        {100, 960, {10, 20}},
                        {100, 100, {0}},
                        {6390, 6390, {99}},
                        {-1, 200, {}}}) {
    initMask(story);
    home.edit().PositionX = c.x;
    home.edit().PositionY = c.y;
    clearMaskByCityItem(home);
    EXPECT_EQ(revealed(), c.tiles) << c.x << ", " << c.y;
  }
}

TEST_F(Fog, IsKeptAsTextUntilTheLastTileIsSeen) {
  story.config->MaskArea = "99,x,0,700";
  home.edit().PositionX = home.edit().PositionY = 100;
  EXPECT_TRUE(isMasked(story, {6300, 6300}));
  EXPECT_FALSE(isMasked(story, {700, 0}));
  clearMaskByCityItem(home);
  EXPECT_EQ(story.config->MaskArea, "99");
  home.edit().PositionX = home.edit().PositionY = 6300;
  clearMaskByInfluence(han);
  EXPECT_EQ(story.config->MaskArea, "");

  story.config->ShowMask = 0;
  initMask(story);
  EXPECT_EQ(story.config->MaskArea, "");
}

TEST_F(Fog, OpenWaterThatAnArmyFindsTeachesItsOwnHomeOnce) {
  const Army scouts =
      army("A1", ruler("H1", home), R"({"Position": "", "isOut": 1, "ArmyX": 100, "ArmyY": 100, "FromCity": "C1"})");
  const auto gainWith = [&](int waterCells) {
    for (int cell = 0; cell < waterCells; ++cell) changeMapMatrix(story, cell, terrain::water);
    const double before = home->HangHai;
    clearMaskByArmyItem(scouts);
    return home->HangHai - before;
  };
  EXPECT_EQ(gainWith(2), 0);
  initMask(story);
  EXPECT_THAT(gainWith(3), testing::AnyOf(3, 4, 5));
  EXPECT_EQ(gainWith(3), 0);
  initMask(story);
  home.InfluenceID(faction("Z2")->ID);
  EXPECT_EQ(gainWith(3), 0);
}

}  // namespace
