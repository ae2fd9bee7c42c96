#pragma once
#include "store/records.hpp"

// A boy's birth earns a large family its ancestral halls, in the cities of his father and grandfather. Those that
// stand are not built again; nothing happens for anybody but a boy whose father lives.
void initAncestralHall2Child(Hero child);
// The same for an official to whom a child has just been born, and for a father who dies.
void foundHallsOfNewborn(Hero father);
void foundHallsOfTheDead(Hero father);
