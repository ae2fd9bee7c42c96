#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// An officer's traits and liking, and the measures that follow from them.

// The names of his traits; "" for one that he lacks.
std::string getPersonality(Hero hero);
std::string getAmbition(Hero hero);
std::string getGift(Hero hero);
std::string getQuality(Hero hero);

// His liking: its name, and the goods that please him.
std::string getLike(Hero hero);
std::vector<Id> getSpeciality2Like(Hero hero);

// The entry of a table for a trait's code: byTrait(hero->extra.quality, {Q1, Q2, ...}). Empty, or 0, for any other code.
template <class T = double> T byTrait(Id code, std::initializer_list<std::type_identity_t<T>> table) {
  const auto number = static_cast<std::size_t>(code.number());
  return number >= 1 && number <= table.size() ? table.begin()[number - 1] : T{};
}

// How readily he takes bribes, to one decimal; 0 without a faction.
double getHeroCorruptedValue(Hero hero);
// The same in the service of that ruler.
double getHeroCorruptedValue(Hero hero, Hero ruler);
// The energy that he has for a round as his faction's counsellor.
double getPower2InfluenceCounsellor(Hero hero);
