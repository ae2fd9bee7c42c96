#pragma once
#include <vector>

#include "base/id.hpp"
#include "store/map_point.hpp"

// What a blow has done to one army or place.
struct Impact {
  enum Outcome {
    hit,
    seenThrough,  // a tactic that has failed
    helped,       // by a tactic of its own side
    destroyed,    // the army is no more, or has no man left
    taken,        // the place has fallen
  };
  Id target;
  bool isCity = false;
  MapPoint point;
  Outcome outcome = hit;
  double damage = 0;  // below 0: wounded who have returned
  double menBefore = 0;
  // What it is left with.
  double men = 0, morale = 0, walls = 0;
  Id status;
};

// Something that the map plays during the running days, with the numbers of that moment.
struct MapEvent {
  enum Kind {
    marched,  // the army `who` went along `way`
    entered,  // the army `who` went into the city `whom`
    sailed,   // the ship of the voyage `who` went along `way`
    struck,   // the army `who` struck from `from`
    shot,     // the city `who` shot back
  };
  Kind kind = marched;
  Id who, whom;
  std::vector<MapPoint> way;  // in map points, from where it stood to where it stands

  MapPoint from;
  Id tactic;  // none: a plain blow
  bool isDouble = false, isAnswer = false;
  std::vector<Impact> impacts;  // the chosen target first
};
