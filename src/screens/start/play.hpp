#pragma once
// The real game without a display, played by script: for the driver, the tests and the benchmarks.
// It knows the commands of stage/driver.hpp, and:
//   skip    past the splashes, to the front cover
//   start [FACTION]   a new game of the first scenario, without introductions and guides; GOD: the player watches
//   rounds N          ends that many turns, and clicks away all that they bring; 0: clicks away what is left
//   turnuntil TEXT    ends turns, for a year at most, and clicks away all that comes before that text
//   visit NAME        the map goes to the place or the army of that name
//   choose NAME       taps it on the map, and again in the list if the map asks which of several is meant
//   muster FACTION N CITY   so many new armies of that faction stand before the city, to take it or to hold it
//   promote           the player rises by one rank
//   styles  opens the style sheet
//   close   the cross of the system's window
#include "base/temporary_folder.hpp"
#include "screens/start/game.hpp"
#include "stage/driver.hpp"

class Play {
 public:
  explicit Play(const Launch& launch, stage::Size screen = {1920, 1080});
  stage::Headless host;
  Game game;
  stage::Driver driver;
};
