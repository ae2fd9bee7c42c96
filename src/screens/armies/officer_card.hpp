#pragma once
// An officer of an army as a portrait with his post, his name and what counts in that post.
#include <array>

#include "realm/throne/army/muster.hpp"
#include "stage/pieces.hpp"

// Fills a holder of about 250 by 340 with a button of that post's name. A vacant post shows `vacancy`.
void putOfficerCard(stage::Holder& holder, ArmyPost post, Hero hero, const std::string& vacancy,
                    std::function<void()> tapped);

const char* getPostName(ArmyPost post);
// The holders of the three cards in a layout that includes armies/officers.
inline constexpr std::array<std::pair<ArmyPost, const char*>, 3> officerCards{
    {{ArmyPost::leader, "leader"}, {ArmyPost::lieutenant, "lieutenant"}, {ArmyPost::counsellor, "counsellor"}}};
