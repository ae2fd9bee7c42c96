// What a fight adds to the map.
#pragma once
#include "art/map/plates.hpp"

namespace art::battle {

using map::Faction;

// ---- in points of the map, for a moment `t` from 0 to 1

// Where a blow meets a wall: stones fly, fire leaps up, or a roof comes down.
constexpr int explosionCount = 3;
void drawExplosion(Brush& b, int kind, double t);
// The ends of what cannot lie down like a man. `whole` draws it as it stood on the point (0, 0).
void drawSinking(Brush& b, double t, const std::function<void()>& whole);
void drawCollapse(Brush& b, double t, const std::function<void()>& whole);

// ---- in dots of the screen, around the point (0, 0)

// Men lost, or men who return.
P numberSize(const std::string& figure);
void drawNumber(Brush& b, const std::string& figure, bool isGain);
// Pale dust that lifts a fight off the land under it.
void drawDustOfBattle(Brush& b, P half);
// The name of a tactic, on a strip of its user's colour.
P calloutSize(const std::string& words);
void drawCallout(Brush& b, const std::string& words, const Faction& user);
// A great vermilion seal of two characters.
constexpr double stampSide = 74;
void drawStamp(Brush& b, const std::string& words);

// Two sides of a fight on one bar: each has as much of it as it has men.
struct Balance {
  struct Side {
    Faction faction;
    double men = 0;
    std::string figure, losses;
  };
  Side left, right;
};
constexpr P balanceSize{236, 46};
void drawBalance(Brush& b, const Balance& balance);

}  // namespace art::battle
