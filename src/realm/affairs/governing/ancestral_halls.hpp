#pragma once
#include "store/records.hpp"

// The halls that great families build beside a city.

std::vector<City> getAncestralHalls(City city);
// Those of one family.
std::vector<City> getAncestralHall2Family(City city, const std::string& familyName);

// The looks of a family's halls of these kinds.
std::vector<Id> getLookID2AncestralHall2(const StoryInfo& story, const std::string& familyName,
                                         const std::vector<int>& kinds);
// Builds a hall beside the city; nothing for an unknown look. The founder may be nobody.
void setAncestralHall(City city, Id look, Hero founder);

// Every season a hall's money grows by a fifth.
void refreshMoney2AncestralHall(City hall);
// In hard times each hall gives half its money to a city whose treasury is nearly empty.
void getMoneyContribution2AncestralHalls(City city);
