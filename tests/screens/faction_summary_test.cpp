#include "screens/factions/faction_summary.hpp"

#include <gmock/gmock.h>

#include "realm/world/faction/food.hpp"
#include "realm/world/officer/clan.hpp"
#include "screens/officers/hero_pages.hpp"
#include "support/small_realm.hpp"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct FactionSummary : testing::Test {
  SmallRealm realm;
  Influence han = realm.faction("Z1", R"({"InfluenceName": "汉"})");
  Influence chu = realm.faction("Z2", R"({"InfluenceName": "楚"})");
  City capital = realm.city("X1", han, R"({"ArmyCount": 30000})");
  City abroad = realm.city("X2", chu);
  Hero ruler = realm.ruler("H1", capital, R"({"Friendly": 500})");

  void holdProvince(const AreaRow& province) {
    for (const Area2Row& commandery : realm.story.reference.area2)
      if (commandery.AreaID == province.ID) realm.city(commandery.Capital.text(), han).AreaID(commandery.ID);
  }
};

TEST_F(FactionSummary, NamesTheProvincesHeldWholeAndMarksWhatIsMissing) {
  EXPECT_EQ(getWholeAreasText(han), "无");
  EXPECT_THAT(getInfluenceAreaDetails(han), IsEmpty());
  const auto province = realm.story.reference.area.begin();
  holdProvince(province[0]);
  EXPECT_EQ(getWholeAreasText(han), province[0].Area);
  holdProvince(province[1]);
  holdProvince(province[2]);
  EXPECT_EQ(getWholeAreasText(han), province[0].Area + "等3州");

  const auto& commanderies = realm.story.reference.area2;
  const Area2Row& lost = *std::ranges::find(commanderies, province[0].ID, &Area2Row::AreaID);
  realm.story.cities[lost.Capital].InfluenceID(chu->ID);
  EXPECT_THAT(getInfluenceAreaDetails(han).at(0), testing::HasSubstr("#F08468'>" + lost.Name));
  EXPECT_THAT(getInfluenceAreaDetails(chu), ElementsAre(testing::HasSubstr("#F0C870'>" + lost.Name)));
}

TEST_F(FactionSummary, DaysOfFoodRoundUpAndAreNoneWhileNobodyEats) {
  han.edit().Food = std::floor(getUseFood(han) * 3.4);
  EXPECT_EQ(getFoodDays(han), 4);
  capital.ArmyCount(0);
  EXPECT_EQ(getFoodDays(han), 0);
}

TEST_F(FactionSummary, TheRulersCircle) {
  const Hero cousin = realm.officer("H2", capital);
  const Hero lateUncle = realm.officer("H3", capital);
  for (Hero member : {cousin, lateUncle}) joinFamily(member, ruler->ID);
  lateUncle.edit().HealthyID = HeroLife::dead;
  const Hero foe = realm.officer("H4", abroad, R"({"FamilyName": "项", "Name": "庄", "IdentityID": "I3"})");
  foe.edit().extra.enermy_influence = ruler.edit().extra.enermy_influence = {han->ID};
  const auto hidden = [&](const char* id, double affinity) {
    const Hero hero = realm.officer(id, realm.city(std::string("X") + id), R"({"isShow": 0})");
    hero.Friendly(affinity);
    hero.edit().extra.join_city = abroad->ID;
    return hero;
  };
  const Hero near = hidden("H5", 599);
  hidden("H6", 600);
  realm.officer("H7", capital, R"({"IdentityID": "I7", "HealthyID": "H3"})");

  const RulersCircle circle = getRulersCircle(han);
  EXPECT_THAT(circle.family, ElementsAre(cousin));
  EXPECT_THAT(circle.recruits, ElementsAre(near));
  EXPECT_EQ(circle.enemies, 1);
  EXPECT_TRUE(circle.holdsEmperor);
  EXPECT_THAT(getSwornEnemies(han), ElementsAre(ruler, foe));
  EXPECT_EQ(getEnemyName(foe), "项庄·囚犯·楚");
  EXPECT_THAT(getRulersCircle(chu).recruits, IsEmpty()) << "it has no ruler";
}

TEST_F(FactionSummary, SharesAreOfAllOfficialsPrisonersIncluded) {
  realm.officer("H2", capital, R"({"CultureID": "C999"})");
  realm.officer("H3", capital, R"({"CultureID": "C2"})");
  realm.officer("H4", capital).edit().CultureID = {};
  realm.officer("H5", capital, R"({"IdentityID": "I3"})");
  const OfficialsCatalogue catalogue = getOfficialsCatalogue(han);
  const auto& cultures = realm.story.reference.culture;
  EXPECT_THAT(catalogue.cultures, ElementsAre(testing::FieldsAre(cultures["C1"_id].Name, 2, 40),
                                              testing::FieldsAre(cultures["C2"_id].Name, 1, 20)));
  EXPECT_THAT(catalogue.stages, ElementsAre(testing::FieldsAre(testing::_, 4, 80)));
  EXPECT_THAT(getOfficialsCatalogue(chu).stages, IsEmpty());
}

TEST_F(FactionSummary, EveryRelativeIsListedOnceByTheClosestBond) {
  const auto childOf = [&](const char* id, Hero father, int yearsOlder) {
    const Hero child = realm.officer(id, capital);
    child.father(father->ID);
    child.edit().BirthRound -= yearsOlder * roundsPerYear;
    joinFamily(child, ruler->ID);
    return child;
  };
  const Hero father = childOf("H3", realm.officer("H2", capital), 25);
  ruler.father(father->ID);
  childOf("H5", childOf("H4", father, 3), -20);
  childOf("H6", ruler, -20);
  std::vector<std::string> bonds;
  for (const Acquaintance& relative : getKin(ruler)) bonds.push_back(relative.hero->ID.text() + relative.bond);
  EXPECT_THAT(bonds, ElementsAre("H3父亲", "H6儿子", "H2祖父", "H4兄长", "H5子侄"));
}

}  // namespace
