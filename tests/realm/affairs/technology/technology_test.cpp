#include <gmock/gmock.h>

#include "realm/affairs/technology/city_technology.hpp"
#include "realm/affairs/technology/requirements.hpp"
#include "realm/throne/city/research.hpp"
#include "realm/throne/orders/governed_realm.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/city/troop_kinds.hpp"
#include "realm/world/faction/resources.hpp"
#include "store/check.hpp"

namespace {

class Technology : public testing::Test, protected GovernedRealm {
 protected:
  std::string lack(Id technology) {
    return checkResource2TechnologyCondition(capital, technology, getInfluenceResource(han));
  }
};

TEST_F(Technology, ReadinessGoesByWhatIsHeldAndByTheCitysCultureThenItsLords) {
  capital.edit().TechnologyID = {"T26"_id, "T10"_id};
  EXPECT_TRUE(isTechnologyReady(capital, "T27"_id));
  EXPECT_FALSE(isTechnologyReady(capital, "T41"_id));
  const City unowned = realm.city("C9");
  const std::tuple<City, const char*, const char*, const char*> cases[] = {
      {capital, "C3", "C2", "C3"}, {capital, "C9", "C2", "C2"}, {capital, "C9", "C9", "C1"}, {unowned, "C9", "C2", ""}};
  for (const auto& [city, own, lords, effective] : cases) {
    city.edit().CultureID = Id(own);
    han.edit().CultureID = Id(lords);
    EXPECT_EQ(getTechnologyCulture(city), Id(effective));
    EXPECT_EQ(isTechnologyReady(city, "T1"_id), Id(effective) == "C1"_id);
  }
}

TEST_F(Technology, TheFirstLackIsToldInItsOwnWords) {
  stock("耕牛", 50);
  EXPECT_EQ(lack("T3"_id), "【铁锄】数量不足，需要【铁锄】300件。");
  EXPECT_EQ(lack("T2"_id), "书籍《田亩法》数量不足，需要《田亩法》10本。");
  EXPECT_EQ(lack("T6"_id), "《农肥法》数量不足，需要《农肥法》10本。");
  EXPECT_EQ(lack("T26"_id), "【铜矿石】数量不足。（需要铜矿石100份）");
  capital.edit().HangHai = 299;
  EXPECT_EQ(lack("T91"_id), "本城航海值不足300且城市级别不低于三级！");
  capital.edit().HangHai = 400;
  EXPECT_EQ(lack("T91"_id), "");
  EXPECT_EQ(lack("T92"_id), "本城航海值不足400且城市级别不低于四级！");
}

TEST_F(Technology, WhatTakesMoreThanItAsksForTakesWhatThereIs) {
  capital.edit().CultureID = "C2"_id;
  capital.edit().TechnologyID = {"T112"_id};
  stock("祭司", 7);
  stock("纸张", 60);
  EXPECT_EQ(carryOut(CityTechnology{capital, "T114"_id, clerk}).text, "【文书】已习得，各项文明共增加77。");
  EXPECT_EQ(getInfluenceResource2Name(han, Id("祭司")), 2);
  EXPECT_EQ(getInfluenceResource2Name(han, Id("纸张")), 0);
  EXPECT_TRUE(clerk->isAction);
}

TEST_F(Technology, ItIsLearntOnceWithItsGainsAndGrants) {
  capital.edit().WuQi = 997;
  EXPECT_EQ(addTechnology(capital, "T43"_id, 50), 66 + 8);
  EXPECT_EQ(capital->WuQi, 999);
  EXPECT_TRUE(isHaveArmyStyle(capital, "B010"_id));
  EXPECT_THAT(capital->extra.city_speciality, testing::ElementsAre(Id("重马甲")));
  const std::string learnt = checksum(story);
  EXPECT_EQ(addTechnology(capital, "T43"_id), 0);
  EXPECT_EQ(addTechnology(capital, "T999"_id), 0);
  EXPECT_EQ(checksum(story), learnt);
}

TEST_F(Technology, EffectsReachWhomTheyName) {
  const City village = realm.city("C8", han, R"({"LookID": "L9"})");
  capital.edit().NearCity = {foreign->ID, village->ID};
  addTechnology(capital, "T3"_id);
  EXPECT_NEAR(foreign->NongGeng, 107, 2);
  EXPECT_EQ(village->NongGeng, 100);
  addTechnology(capital, "T33"_id);
  EXPECT_NEAR(village->ZhiAn, 507, 2);

  second.edit().EventID = cityEvent::storm;
  capital.edit().EventID = cityEvent::war;
  addTechnology(second, "T79"_id);
  addTechnology(second, "T81"_id);
  EXPECT_EQ(second->EventID, cityEvent::calm);
  EXPECT_NEAR(second->ChengFang, 520, 5);
  EXPECT_EQ(second->ArmyCount, 5000);
  EXPECT_GE(capital->ArmyCount, 10000);

  clerk.Friendly(498);
  governor.Friendly(900);
  addTechnology(capital, "T80"_id);
  EXPECT_EQ(clerk->Friendly, 500);
  EXPECT_NEAR(governor->Friendly, 894, 4);
}

TEST_F(Technology, ACityWithoutLordOrNeighboursCanLearnThemAllAndNoLordGainsByIt) {
  const City unowned = realm.city("C9");
  const double food = han->Food;
  for (const TechnologyRow& row : story.reference.city_technology)
    EXPECT_GT(addTechnology(unowned, row.ID), 0) << row.Name;
  EXPECT_EQ(unowned->TechnologyID.size(), 180u);
  EXPECT_EQ(han->Food, food);
  EXPECT_EQ(clerk.Control(), 70);
}

}  // namespace
