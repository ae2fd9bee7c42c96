// Where the players sit, and the room that answers them.
#pragma once
#include "sound/wave.hpp"

namespace sound {

class Hall {
 public:
  explicit Hall(size_t samples) : direct(samples), sent(samples) {}
  // `pan` from -1, left, to 1; `wet`: its share of the room.
  void seat(const Wave& player, double pan, double gain, double wet);
  // All players and their echo, which dies in `seconds`. The last `fade` seconds sink into silence.
  Stereo listen(double seconds, double level, double fade) const;

 private:
  Stereo direct, sent;
};

}  // namespace sound
