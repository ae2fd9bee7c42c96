#include "realm/game/editing/scenario.hpp"

#include <gtest/gtest.h>

#include "store/factions.hpp"
#include "support/small_realm.hpp"

TEST(ScenarioEditing, TiesAreSetFromOneSideAndASiegeSparesTheBound) {
  SmallRealm realm;
  const Influence han = realm.faction("Z1"), chu = realm.faction("Z2"), qi = realm.faction("Z3");
  realm.faction("Z4");
  getInfluenceLeague(realm.story, chu->ID, han->ID);  // the master stands second in this row
  setPartners(han, Tie::vassal, {chu->ID});
  setPartners(han, Tie::league, {qi->ID});
  setPartners(han, Tie::league, {});
  EXPECT_EQ(countTies(han, Tie::vassal), 1);
  EXPECT_EQ(countTies(chu, Tie::vassal), 0);
  EXPECT_EQ(readLeague(realm.story, qi->ID, han->ID).Rounds, 108);
  EXPECT_EQ(besiegeFaction(han), 1);
  resetRelations(realm.story);
  EXPECT_EQ(besiegeFaction(han), 3);
}

TEST(ScenarioEditing, AnAreaIsTakenWithItsTownsAndTheirOfficialsGoHome) {
  SmallRealm realm;
  const Influence han = realm.faction("Z1"), chu = realm.faction("Z2");
  const Area2Row& area = *realm.story.reference.area2.begin();
  const std::string within = R"({"AreaID": ")" + std::string(area.ID.text()) + "\"}";
  const City capital = realm.city(area.Capital.text(), {}, within), town = realm.city("T1", chu, within);
  const City seat = realm.city("C2", chu);
  const Hero official = realm.officer("H1", town);
  town.LeaderID(official->ID);
  setFactionAreas(han, {area.ID});
  EXPECT_TRUE(capital.influence() == han && town.influence() == han);
  EXPECT_TRUE(official->Position == seat->ID && official.influence() == chu);
  EXPECT_FALSE(town.Leader());
  setFactionAreas(han, {});
  EXPECT_FALSE(town.influence());
}

TEST(ScenarioEditing, WhatADeletedFactionHeldCanGoToANewOne) {
  SmallRealm realm;
  const Influence han = realm.faction("Z1");
  const City city = realm.city("C1", han);
  const Hero ruler = realm.ruler("H1", city);
  const Item seal = realm.item("I1", han);
  const Influence fresh = addBlankFaction(realm.story);
  EXPECT_TRUE(getOfferedHeroes(fresh).empty());
  deleteFaction(han);
  EXPECT_FALSE(city->InfluenceID);
  EXPECT_TRUE(seal->CityID == city->ID);
  setFactionHeroes(fresh, getOfferedHeroes(fresh));
  setFactionLeader(fresh, ruler);
  setFactionItems(fresh, {seal->ID});
  EXPECT_TRUE(ruler->IdentityID == HeroIdentity::ruler && ruler.influence() == fresh);
  EXPECT_TRUE(seal->InfluenceID == fresh->ID && !seal->CityID);
  EXPECT_EQ(findScenarioGaps(realm.story).at(0), "【未知势力】缺少名称、旗号、城市、文化圈");
  setFactionHeroes(fresh, {});
  EXPECT_FALSE(fresh.Leader());
}
