// A delay line whose length may move while it sounds: slides, vibrato, glides. Whole samples come from the buffer, the
// fraction from an all-pass, which (unlike linear interpolation) takes no treble away on each trip round the loop.
#pragma once
#include <bit>

#include "sound/wave.hpp"

namespace sound {

class TunedDelay {
 public:
  TunedDelay(double samples, double longest)
      : line(std::bit_ceil(static_cast<size_t>(longest) + 64)), length(bounded(samples)) {
    tap.whole = static_cast<int>(length - .5);
  }
  void glide(double toSamples, int overSamples) { step = (bounded(toSamples) - length) / overSamples; }
  void write(double sample) { line[now++ & (line.size() - 1)] = sample; }

  double read() {
    length += step;
    const double fraction = length - tap.whole;
    const bool drifted = fraction < .4 || fraction > 1.6, leapt = fraction < .15 || fraction > 2.5;
    if (leapt || (drifted && fading == 0)) moveTap();
    double out = tap.next(back(tap.whole), length);
    if (fading > 0 && length - oldTap.whole <= .05) fading = 0;  // the old tap has run out of range
    if (fading > 0) out = std::lerp(out, oldTap.next(back(oldTap.whole), length), 1. * fading-- / kFade);
    return out;
  }

 private:
  struct Tap {
    int whole = 2;
    double in = 0, out = 0;
    double next(double sample, double length) {
      const double fraction = length - whole;
      out = (1 - fraction) / (1 + fraction) * (sample - out) + in;
      in = sample;
      return out;
    }
  };
  static constexpr int kFade = 64, kRunUp = 24;

  double back(int samples) const { return line[(now - samples) & (line.size() - 1)]; }
  double bounded(double samples) const { return std::clamp(samples, 3., line.size() - 41.); }

  // When the whole part changes, the all-pass must forget its old input. It runs over the last samples of the new tap,
  // so that its memory is what it would have been, and we fade from old to new: a jump between them could click.
  void moveTap() {
    oldTap = tap;
    fading = kFade;
    tap.whole = static_cast<int>(length - .5);
    tap.in = tap.out = back(tap.whole + kRunUp);
    for (int earlier = kRunUp - 1; earlier >= 1; earlier--) tap.next(back(tap.whole + earlier), length);
  }

  std::vector<double> line;
  size_t now = 0;
  double length, step = 0;
  Tap tap, oldTap;
  int fading = 0;
};

}  // namespace sound
