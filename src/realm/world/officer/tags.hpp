#pragma once
#include <array>
#include <string>
#include <string_view>

#include "store/records.hpp"

// What the player pins on an officer: tags to sort him by, and a mark on the map.

// The tags that he is offered.
inline constexpr std::array<std::string_view, 9> ARRAY_HERO_TAG{"理政", "将帅", "先锋", "参谋", "技法",
                                                                "亲信", "近臣", "血亲", "红颜"};

bool isHaveHeroTag(Hero hero, std::string_view tag);
void addHeroTag(Hero hero, std::string_view tag);
void clearHeroTag(Hero hero);

// Whether he is marked on the map.
bool isGetPosition(Hero hero);
void setGetPosition(Hero hero, bool isMarked);
