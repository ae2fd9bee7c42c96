#pragma once
// What appears in a fight for a moment. Each is made before its time, so that its pictures are ready, stays unseen
// until then, and takes itself off the map at its end.
#include "art/brush/path.hpp"
#include "toolkit/pictures/looks.hpp"
#include "toolkit/pictures/sprite.hpp"

// On the stage's clock, in ms.
struct Moment {
  double start = 0, length = 0;
};

// A clip that is played once.
void playOnce(stage::Node& floor, Album& album, Artwork clip, art::P foot, Moment moment);
// Something written that rises so many map points, and fades.
void letRise(stage::Node& floor, Album& album, Artwork words, art::P from, double height, Moment moment);
// A number that leaps up, and stays where it is: the next one takes its place.
void letLeap(stage::Node& floor, Album& album, Artwork words, art::P at, Moment moment);
// A seal that comes down on the map, and stays for a while.
void stamp(stage::Node& floor, Album& album, Artwork seal, art::P middle, Moment moment);
// Arrows or stones on their arc; nothing for a weapon that is not thrown. `size` is map points a unit of their drawing.
void letFly(stage::Node& floor, Weapon weapon, art::P from, art::P to, double size, Moment moment);
