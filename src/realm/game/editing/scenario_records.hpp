#pragma once
// Officers, families and treasures come into a scenario and leave it. Those not yet born are never offered or changed.
#include <vector>

#include "store/records.hpp"

// ---- officers

// He gives up his posts; the army and the family that he heads end. What others say of him stays, and reads as nobody.
void deleteScenarioHero(Hero hero);

// The custom list tells when somebody was born, or how old he is; a pack has the real rounds of birth and death.
enum class HeroSource { customList, pack };
// As he would enter the story, but not stored.
HeroRow fitToScenario(StoryInfo& story, HeroRow listed, HeroSource source);
struct Imported {
  int added = 0, failed = 0;
};
// Stores copies; one whose ID the story has already fails.
Imported importHeroes(StoryInfo& story, const std::vector<Hero>& heroes);
// In the form of the custom list: of that age in every scenario, and tied to none.
HeroRow toCustomHero(HeroRow row, int age);

// ---- families

std::vector<Hero> getFamilyMembers(const StoryInfo& story, Id family);
std::vector<Hero> getFamilyLeaderCandidates(const StoryInfo& story);
std::vector<Hero> getFamilyMemberCandidates(const StoryInfo& story, Id family);
void setFamilyMembers(StoryInfo& story, Id family, const std::vector<Hero>& members);
void deleteFamily(StoryInfo& story, Id family);

// ---- treasures

// All of them, by kind and then by ID, both as text.
std::vector<Item> getScenarioItems(const StoryInfo& story);
// It belongs to nobody and lies in one of the main cities, to be found.
void hideInSomeCity(Item item);
// Stores a copy, hidden. One whose ID the story has already is not added.
Item addScenarioItem(StoryInfo& story, ItemRow row);
// A holder who cannot take it off keeps what it gave him.
void takeFromHolder(Item item);
void deleteScenarioItem(Item item);
