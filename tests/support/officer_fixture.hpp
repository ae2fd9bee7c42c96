/*
 * Sets up a fresh two-faction realm for each test, with handles to its people and cities as
 * members, and helpers to shape officers. The members build on one another in the order of their
 * declaration: factions, then cities, then officers.
 */
#pragma once
#include <gmock/gmock.h>

#include <array>

#include "support/small_realm.hpp"

// Two factions of one city and one ruler each, and an official of the first, which is played.
class OfficerFixture : public testing::Test, public SmallRealm {
 protected:
  using Attributes = std::array<double, 4>;

  static void setAttributes(Hero hero, const Attributes& values) {
    hero.edit().baseControl = values[0];
    hero.edit().basePower = values[1];
    hero.edit().baseIntelligence = values[2];
    hero.edit().baseKnowledge = values[3];
  }
  // Reads through the accessors, not the base fields that setAttributes writes.
  static Attributes attributesOf(Hero hero) {
    return {hero.Control(), hero.Power(), hero.Intelligence(), hero.Knowledge()};
  }
  // Age follows from the birth round, at 36 rounds a year: a man of 20 was born 720 rounds ago.
  void setAge(Hero hero, int years) const { hero.edit().BirthRound = story.round() - years * 36; }
  Hero woman(std::string_view id) { return officer(id, capital, R"({"FamilyName": "吕", "Sex": "女"})"); }
  Hero childOf(Hero father, std::string_view id, int years) {
    const Hero child = officer(id, capital);
    child.father(father->ID);
    setAge(child, years);
    return child;
  }

  // Must stay ahead of the cities, which take their lord from it.
  const Influence han = player("Z1", R"({"InfluenceName": "汉"})");
  const Influence chu = faction("Z2", R"({"InfluenceName": "楚"})");
  const City capital = city("C1", han, R"({"Name": "长安"})");
  const City abroad = city("C2", chu, R"({"Name": "彭城"})");
  const Hero lord = ruler("H1", capital);
  const Hero rival = ruler("H2", abroad, R"({"ThumbPath": "rival"})");
  const Hero hero = officer("H3", capital, R"({"Name": "良"})");
};
