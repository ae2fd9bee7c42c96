#pragma once
#include "store/story.hpp"

// The rows of treasures, and what the reference tables say of goods and their trade.

// The treasures that a faction has found, whether or not an officer holds them.
std::vector<Item> getInfluenceItem(const StoryInfo& story, Id faction);

// The goods of these styles, in table order.
std::vector<const SpecialityRow*> getCitySpeciality2Style(const StoryInfo& story, const std::vector<Id>& styles);

// The trade-ship lines that start at a city.
std::vector<const TradeShipRow*> getInfluenceTrade2City(const StoryInfo& story, Id city);
