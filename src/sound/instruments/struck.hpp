// Struck bodies are sums of dying sines, one for each way in which they can swing.
#pragma once
#include "sound/wave.hpp"

namespace sound {

struct Mode {
  double hz, gain;
  double ring;   // seconds for 60 dB
  double bloom;  // seconds to rise
};
void addMode(Wave&, double start, const Mode&);

}  // namespace sound
