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
  realm.army("A1", second);
  realm.item("T1", han);
  realm.facility("C3", west, "L152"_id);

  third.Position(east->ID);
  first.Position(east->ID);
  EXPECT_EQ(realm.story.cityHeroes.of(east->ID), (std::vector{first, second, third}));
  EXPECT_EQ(realm.story.cityHeroes.count(west->ID), 0u);

  realm.story.heroes.remove(second);
  EXPECT_EQ(realm.story.cityHeroes.of(east->ID), (std::vector{first, third}));
  EXPECT_FALSE(second || realm.story.heroes["H2"_id]);
  EXPECT_EQ(second->Name, "H2") << "a removed row stays readable";
}
