// A string is one loop: a delay (its length) and a low-pass (its losses).
#pragma once
#include "sound/instruments/tuned_delay.hpp"

namespace sound {

class PluckedString {
 public:
  // `ring`, `brightRing`: seconds in which the fundamental, and what lies at 4 kHz, fall by 60 dB.
  PluckedString(double hz, double lowestHz, double ring, double brightRing);

  void glide(double hz, int overSamples) { delay.glide(period(hz), overSamples); }
  // `place`: a share of the string's length. `hardness`: flesh rounds the pluck off at few hertz, a nail at many.
  void pluck(double hz, double place, double hardness, double force);
  // The finger lies on the string, until it plucks again.
  void touch() { damping = .93; }

  double next(double push = 0) {
    dulled += (1 - pole) * (delay.read() - dulled);
    double sample = dulled * gain * damping + push;
    if (plucked < pull.size()) sample += pull[plucked++];
    delay.write(sample);
    return sample;
  }

 private:
  double period(double hz) const;

  double pole, gain;
  TunedDelay delay;
  std::vector<double> pull;
  size_t plucked = 0;
  double dulled = 0, damping = 1;
};

}  // namespace sound
