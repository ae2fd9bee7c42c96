#pragma once
#include <string_view>
#include <vector>

#include "store/records.hpp"

// What a faction's offices are worth. A multiplier is 1 while the office is vacant, and more when it is held.

// Those whose column `Serves` has this word, which the player reads as what they further: "历法".
std::vector<Id> getOfficesServing(const StoryInfo& story, std::string_view service);

Hero getHero2InfluenceConferment(Influence faction, Id office);
double getAddValue2Conferment(Influence faction, Id office);

// The product over the offices that look after the granaries, or the taxes.
enum class OfficeGroup { storage = 1, tax = 2 };
double getAddValue2TotalOffical(Influence faction, OfficeGroup group);
// The multiplier of a region's tax office.
double getAddValue2CityTax(Influence faction, Id region);

// An officer's integrity towards the faction's ruler: below 0 he is open to corruption and rebellion.
double getHeroValue2Corruption(Influence faction, Hero hero);
