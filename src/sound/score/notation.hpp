// Numbered notation, as docs/sound.md describes it: words become strokes, counted in beats.
#pragma once
#include "sound/lines.hpp"

namespace sound {

// A tone of the five-tone scale, counted from degree 1, five to the octave: so a run can count through them.
using ScaleTone = int;
int semitonesOf(ScaleTone);
int degreeOf(ScaleTone);  // 1, 2, 3, 5 or 6

struct Stroke {
  double beat = 0, beats = 1, force = 0;
  std::vector<ScaleTone> tones;  // several: a rolled chord
  std::string marks;
  struct Slide {
    double afterBeats;
    ScaleTone to;
  };
  std::vector<Slide> slides;
};

struct Melody {
  std::vector<Stroke> strokes;
  double beats = 0;
};

// The lines of one part in one section; the first word of each is the part's name.
Melody readMelody(const std::vector<Line>&, double beatsInBar);

}  // namespace sound
