#pragma once
#include <string_view>
#include <vector>

#include "store/records.hpp"

// Officers go about on the spot. What they bring back, or meet, is queued for the player.

enum class Errand {
  treasure = 1,  // until one of them finds one
  gold,          // the same; afterwards they may meet somebody
  encounter,     // they may meet somebody
  extortion,     // each takes goods from a facility, and its workers run away
  visit,         // each raises a value of a facility
  goods,         // each brings goods of the kinds that he likes
};

// The occasions on which officers may meet somebody: Scene in events_inside.
namespace errandScene {
constexpr std::string_view recommendation = "S27", goodsTransfer = "S28", exploring = "S29";
}

// Whether something befalls him over his business in that city, by lot: the learned and the trusted are luckier.
bool drawFortune(Hero official, City city);

// Without `showResult` the player hears only of a find or an encounter. Without a ground each goes about in the city
// where he stands.
void activeEventAction(Errand errand, const std::vector<Hero>& officers, std::string_view scene, bool showResult = true,
                       City ground = {});
