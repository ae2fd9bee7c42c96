#pragma once
// Making a scenario: its factions, what they hold and how they stand to each other. Every change is written at once.
#include <string>
#include <vector>

#include "realm/world/faction/relations.hpp"
#include "store/story.hpp"

struct MoneyLevel {
  const char* name;
  double value;  // of money and of food
};
inline constexpr MoneyLevel moneyLevels[] = {{"拮据", 5'000'000}, {"正常", 10'000'000}, {"富裕", 30'000'000}};
const MoneyLevel& getMoneyLevel(Influence faction);

// Shown or not, by their IDs as text.
std::vector<Influence> getInfluenceList(const StoryInfo& story);
// One without name, ruler or land.
Influence addBlankFaction(StoryInfo& story);
// Its people, cities and treasures are set free.
void deleteFaction(Influence faction);
// "未知势力" while it has no name.
std::string getNameOrUnknown(Influence faction);

// One of its officers, or nobody. The former ruler stays as an official.
void setFactionLeader(Influence faction, Hero leader);

// What a faction may be given is its own and what is nobody's. Only what a choice adds or leaves out is moved: what is
// left out is set free.
std::vector<Hero> getOfferedHeroes(Influence faction);
void setFactionHeroes(Influence faction, const std::vector<Hero>& chosen);
std::vector<const Area2Row*> getOfferedAreas(Influence faction);
void setFactionAreas(Influence faction, const std::vector<Id>& chosen);
std::vector<Item> getOfferedItems(Influence faction);
void setFactionItems(Influence faction, const std::vector<Id>& chosen);

// Of vassalages, only those count in which the faction is the master.
int countTies(Influence faction, Tie tie);
// Those with which it has that tie, or none.
std::vector<Influence> getOfferedPartners(Influence faction, Tie tie);
// Only those whom the choice adds or leaves out stand to it otherwise than before.
void setPartners(Influence faction, Tie tie, const std::vector<Id>& chosen);
// All who are not bound to it become its enemies. Gives their number.
int besiegeFaction(Influence faction);
void resetRelations(StoryInfo& story);

// What keeps it from being played, a line for each faction. An unfinished scenario can still be saved.
std::vector<std::string> findScenarioGaps(const StoryInfo& story);
// A game that begins from the scenario has not been tampered with.
void clearEditMarkers(StoryInfo& story);
