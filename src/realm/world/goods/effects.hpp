#pragma once
#include "store/records.hpp"

// What one piece of a good does to the officer who takes it, or to the city that puts it to work. No stock changes.
void applySpeciality(Hero hero, Id good);
void applySpeciality(City city, Id good);

// The same in words: "武艺+1 寿命+2旬"; "" for a good that does nothing. Those of several goods are added up.
std::string getEffectOnOfficerText(const StoryInfo& story, Id good);
std::string getEffectOnCityText(const StoryInfo& story, Id good);
std::string getEffectOnCityText(const StoryInfo& story, const std::vector<Id>& goods);
// What he has in full already, of all that the good would raise or teach: "武艺"; "" for nothing.
std::string getEffectInVainText(Hero taker, Id good);
