#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// Treasures: what they are worth, what is said of them, how they enter and leave the game.

// The officer who is seen to carry it: item.holder(), unless he is yet to be born.
Hero getEquipment2Hero(Item item);
// What its kind is called.
std::string getStyle(Item item);

// It lies hidden no longer, and belongs to the faction.
void discoverItem(Item item, Influence finder);

// The skills that it teaches, each once. Change them only while nobody carries it.
std::vector<std::string> getSkillName(Item item);
bool isHaveSkill(Item item, Id skill);
void addSkill(Item item, Id skill);
void clearSkill(Item item, Id skill);

// Stores a copy: under a new ID when the row has none, else in place of the treasure of that ID.
Item addItem(StoryInfo& story, ItemRow row);
// Says whether there was one to remove. Whoever carries it loses it first.
bool deleteItem(Item item);
