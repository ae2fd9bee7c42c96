// Sounds of the world, put together from a few noises and the instruments' notes: a line each (docs/sound.md).
#pragma once
#include "sound/lines.hpp"
#include "sound/wave.hpp"

namespace sound {

struct Effect {
  std::string name;
  double seconds = 1.5, echo = .14;
  double loudness = -19;    // LUFS, of its loudest moment
  std::vector<Line> lines;  // its head, then its noises
};

// Both throw with file and line.
std::vector<Effect> readEffects(const std::string& text, const std::string& fileName);
Stereo render(const Effect&);

}  // namespace sound
