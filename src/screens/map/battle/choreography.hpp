#pragma once
// When each of a day's blows is shown. The rules strike one after the other; on the map all fight at once.
#include <span>

#include "store/map_event.hpp"

// Times are ms from the beginning of the fighting, at the usual speed.
constexpr double blowTime = 420;                 // an army gathers itself, strikes and steps back
constexpr double flightTime = blowTime * 2 / 3;  // until the blow lands
constexpr double castTime = 260;                 // a tactic is called before that
constexpr double fallTime = 900;                 // of an army, and of a city's flag

struct Cue {
  const MapEvent* blow = nullptr;
  double start = 0, lands = 0;
  std::vector<double> menLeft;  // for each impact: what the target's plate says from then on
};

struct Choreography {
  std::vector<Cue> cues;  // in the order of the blows
  double length = 0;
};

// Nobody answers before he is hit, no army strikes twice at once, and nobody falls before his last blow is given and
// taken. However many crowd around one target, their blows come within a second.
Choreography choreograph(std::span<const MapEvent* const> blows);
