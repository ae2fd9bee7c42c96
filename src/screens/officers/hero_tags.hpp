#pragma once
#include <functional>
#include <string>

#include "store/records.hpp"

// The player pins tags on an officer, by which lists can be filtered, or marks him. `changed` runs when he has chosen.
void openHeroTags(Hero hero, std::function<void()> changed);
// What a button for that says: the first of his tags, if he has any.
std::string getTagsCaption(Hero hero);
