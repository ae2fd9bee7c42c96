#include "realm/game/editing/scenario.hpp"

#include <gtest/gtest.h>

#include "base/lists.hpp"
#include "realm/game/editing/scenario_records.hpp"
#include "realm/world/item/equipment.hpp"
#include "store/check.hpp"
#include "store/factions.hpp"
#include "support/scenario.hpp"
#include "support/small_realm.hpp"

TEST(ScenarioEditing, WhatIsConfirmedAsItStandsChangesNothing) {
  const auto untouched = loadScenario(), edited = loadScenario();
  for (Influence faction : getInfluenceList(*edited)) {
    const auto isOwn = [faction](auto record) { return record->InfluenceID == faction->ID; };
    std::vector<Id> items, areas;
    for (Item item : filtered(getOfferedItems(faction), isOwn)) items.push_back(item->ID);
    for (const Area2Row* area : getOfferedAreas(faction))
      if (isOwn(edited->cities[area->Capital])) areas.push_back(area->ID);
    setFactionHeroes(faction, filtered(getOfferedHeroes(faction), isOwn));
    setFactionLeader(faction, faction.Leader());
    setFactionItems(faction, items);
    setFactionAreas(faction, areas);
    for (Tie tie : {Tie::vassal, Tie::league, Tie::enemy}) {
      std::vector<Id> partners;
      for (Influence other : getOfferedPartners(faction, tie))
        if (getLeague2Influence(faction, other->ID) == tie) partners.push_back(other->ID);
      setPartners(faction, tie, partners);
    }
  }
  EXPECT_EQ(describe(compare(*untouched, *edited)), "");
}

TEST(ScenarioEditing, ATreasureIsNeverInTwoHands) {
  SmallRealm realm;
  const Influence han = realm.faction("Z1"), chu = realm.faction("Z2");
  const Hero wearer = realm.officer("H1", realm.city("C1", han));
  const Item sword = realm.item("I1", han, R"({"Power": 9})");
  ASSERT_TRUE(addItem(wearer, sword));
  const double armed = wearer->basePower;
  setFactionHeroes(han, {});
  EXPECT_TRUE(sword.holder() == wearer && !sword->InfluenceID);
  setFactionHeroes(han, {wearer});
  EXPECT_TRUE(sword.holder() == wearer && sword->InfluenceID == han->ID);
  EXPECT_EQ(wearer->basePower, armed);
  setFactionItems(han, {});
  EXPECT_TRUE(!sword.holder() && sword->CityID && !sword->InfluenceID);
  EXPECT_EQ(wearer->basePower, armed - 9);
  setFactionItems(chu, {sword->ID});
  EXPECT_TRUE(sword->InfluenceID == chu->ID && !sword->CityID);
}

TEST(ScenarioEditing, ADeletedRulerWhoComesBackFromAListRulesNobody) {
  SmallRealm realm;
  const Influence han = realm.faction("Z1");
  const Hero ruler = realm.ruler("H1", realm.city("C1", han));
  HeroRow kept = *ruler;
  deleteScenarioHero(ruler);
  EXPECT_EQ(importHeroes(realm.story, {Hero(&kept)}).added, 1);
  EXPECT_FALSE(han.Leader());
}

TEST(ScenarioEditing, TiesAreSetFromOneSideAndASiegeSparesTheBound) {
  SmallRealm realm;
  const Influence han = realm.faction("Z1"), chu = realm.faction("Z2"), qi = realm.faction("Z3");
  realm.faction("Z4");
  getInfluenceLeague(realm.story, chu->ID, han->ID);  // the master stands second in this row
  setPartners(han, Tie::vassal, {chu->ID});
  setPartners(han, Tie::league, {qi->ID});
  EXPECT_EQ(countTies(han, Tie::vassal), 1);
  EXPECT_EQ(countTies(chu, Tie::vassal), 0);
  EXPECT_EQ(readLeague(realm.story, qi->ID, han->ID).Rounds, 108);
  EXPECT_EQ(besiegeFaction(han), 1);
  setPartners(han, Tie::league, {});
  EXPECT_EQ(countTies(han, Tie::league), 1) << "nothing chosen, nothing changed";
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

TEST(ScenarioEditing, WhoHoldsOnlyAMineCannotBePlayed) {
  SmallRealm realm;
  const City city =
      realm.city("C1", realm.faction("Z1", R"({"InfluenceName": "汉", "FlagName": "汉", "CultureID": "C1"})"));
  realm.ruler("H1", city);
  EXPECT_TRUE(findScenarioGaps(realm.story).empty());
  city.LookID("L14"_id);
  EXPECT_EQ(findScenarioGaps(realm.story).at(0), "【汉】缺少城市");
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
