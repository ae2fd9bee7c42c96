#pragma once
#include <vector>

#include "store/records.hpp"

// The treasures that an officer carries, one of each kind at most.

std::vector<Item> getHeroItems(Hero hero);
Item getItem2Style(Hero hero, Id kind);
bool isHaveItem(Hero hero, Item item);
bool isHaveItem2Style(Hero hero, Id kind);

// Whether he could put it on, or take it off, without an attribute below 0 or a command below the least.
bool isSetItem(Hero hero, Item item);
bool isOffItem(Hero hero, Item item);
// He puts it on in place of the one of its kind and gains all that it gives. Says whether he did.
bool addItem(Hero hero, Item item);
// He takes it off and loses what it gave. What a dead commoner leaves lies in his city, to be found.
void removeItem(Hero hero, Item item);
void removeAllItem(Hero hero);

// His treasures go to a faction's treasury; he keeps what they gave him.
void setItem2Influence(Hero hero, Id faction);
// They are left in the city, to be found. Without a city he keeps them, as nobody's.
void setItem2Free(Hero hero, Id city = {});
