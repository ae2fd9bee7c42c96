#pragma once
#include "store/story.hpp"

// Names and traits for new officers, drawn from the reference tables; empty when a table has none that fits.

std::string getHeroFamilyName_Random(StoryInfo& story, Id culture);
// The given name; one that suits, if there is any.
std::string getHeroLastName_Random(
    StoryInfo& story, std::string_view sex, Id culture,
    const std::function<bool(const std::string&)>& suits = [](const std::string&) { return true; });
std::string getHeroName2_Random(StoryInfo& story, std::string_view sex, Id culture);  // the courtesy name

Id getHeroPersonality_Random(StoryInfo& story);
Id getHeroAmbition_Random(StoryInfo& story);
Id getHeroGift_Random(StoryInfo& story);
Id getHeroQuality_Random(StoryInfo& story);
