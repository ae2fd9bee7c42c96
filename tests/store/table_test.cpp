/*
 * Pins down how tables, their indexes and the handles to their rows behave while rows are moved,
 * replaced and removed. The tests hold on to handles across such changes, because a handle must
 * turn false once its row has left the table, and the indexes must agree with the rows at that
 * moment.
 */
#include <gtest/gtest.h>

#include "support/small_realm.hpp"

TEST(Table, IndexesFollowTheRowsInTableOrder) {
  SmallRealm realm;
  const Influence han = realm.faction("Z1");
  const City west = realm.city("C1", han);
  const City east = realm.city("C2", han);
  const Hero first = realm.officer("H1", west);
  const Hero second = realm.officer("H2", east);
  const Hero third = realm.officer("H3", west);

  // The third officer moves before the first, yet the index lists them by their place in the
  // table, not by arrival.
  third.Position(east->ID);
  first.Position(east->ID);
  EXPECT_EQ(realm.story.cityHeroes.of(east->ID), (std::vector{first, second, third}));
  EXPECT_EQ(realm.story.cityHeroes.count(west->ID), 0u);

  realm.story.heroes.remove(second);
  EXPECT_EQ(realm.story.cityHeroes.of(east->ID), (std::vector{first, third}));
  EXPECT_FALSE(second || realm.story.heroes["H2"_id]);
  EXPECT_EQ(second->Name, "H2") << "a removed row stays readable";
}

TEST(Table, MayBeChangedWhileALoopGoesThroughIt) {
  SmallRealm realm;
  for (const char* id : {"C1", "C2", "C3"}) realm.city(id);
  std::string visited;
  for (City city : realm.story.cities.all()) {
    visited += city->Name;
    // The first pass removes C2 before the loop gets there, and rows added on the way are not
    // visited. C1, C3, NC1 and NC3 remain.
    realm.story.cities.remove(realm.story.cities["C2"_id]);
    realm.city("N" + city->Name);
  }
  EXPECT_EQ(visited, "C1C3");
  realm.story.cities.clean();
  EXPECT_EQ(realm.story.cities.size(), 4u);
}

TEST(Table, ARowTakesThePlaceOfOneWithItsId) {
  SmallRealm realm;
  const City old = realm.city("C1", realm.faction("Z1"));
  const City fresh = realm.city("C1");
  EXPECT_FALSE(old);
  // The stale handle shares its ID with the new row, so removal must go by the row itself and
  // leave the new one alone.
  realm.story.cities.remove(old);
  EXPECT_EQ(realm.story.cities["C1"_id], fresh);
  EXPECT_EQ(realm.story.influenceCities.count("Z1"_id), 0u);
}

TEST(Table, AWriteOverNothingIsLost) {
  const City none;
  none.edit().Name = "lost";
  none.InfluenceID("Z1"_id);
  EXPECT_EQ(none->Name, "");
  EXPECT_FALSE(none->InfluenceID || none.influence());
}

// Any other column does not compile.
template <auto column> constexpr bool isIndexable = requires(Keyed<HeroRow> hero) { hero[column]; };

TEST(Table, AnIndexTakesNoColumnThatChangesWithoutIt) {
  EXPECT_TRUE((isIndexable<&HeroRow::Position> && isIndexable<&HeroExtra::item>));
  EXPECT_FALSE((isIndexable<&HeroRow::Place> || isIndexable<&HeroExtra::undercover_handler>));
}

TEST(Table, ARowThatIsMovedFromKeepsItsPlaceInTheIndexes) {
  SmallRealm realm;
  const Hero hero = realm.officer("H1", realm.city("C1"));
  hero.item({"T1"_id});
  // Were the list moved out, the index would still file the officer under T1 while the row no
  // longer named it.
  const HeroRow taken = std::move(hero.edit());
  EXPECT_EQ(taken.extra.item.size(), 1u);
  EXPECT_EQ(hero->extra.item.size(), 1u);
}
