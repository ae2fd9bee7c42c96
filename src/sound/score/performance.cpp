#include "sound/score/performance.hpp"

namespace sound {
namespace {

// The time of one section.
struct Conductor {
  double start, secondsABeat, lastBar, beatsInBar, ease;

  double at(double beat) const {
    const double late = std::max(0., beat - lastBar);
    return start + secondsABeat * (beat + ease * late * late / beatsInBar);
  }
};

// A phrase of four bars rises and falls, and the first beat of a bar weighs a little more.
double phrased(const Stroke& stroke, double beatsInBar) {
  const double arc = std::sin(kPi * std::fmod(stroke.beat / (4 * beatsInBar), 1.));
  return stroke.force * (.93 + .12 * arc) + (std::fmod(stroke.beat, beatsInBar) < .01 ? .03 : 0);
}

void play(const Melody& melody, const Part& part, double tonicHz, const Conductor& time, Chance hand, Notes& notes) {
  constexpr double kRoll = .022;  // seconds between the strings of a chord, the low one first
  const auto hzOf = [&](ScaleTone tone) { return tonicHz * fromSemitones(12 * part.octave + semitonesOf(tone)); };
  double drift = 0;
  for (const Stroke& stroke : melody.strokes) {
    drift = .8 * drift + .4 * hand.bell();
    const double late = (.7 * drift + .5 * hand.bell()) * part.loose / 1000;
    const double force = phrased(stroke, time.beatsInBar) + .025 * hand.bell();
    const double due = time.at(stroke.beat);
    Note note{.length = time.at(stroke.beat + stroke.beats) - due, .marks = stroke.marks};
    for (const Stroke::Slide& slide : stroke.slides)
      note.bends.push_back({time.at(stroke.beat + slide.afterBeats) - due, hzOf(slide.to)});
    for (int string = 0; ScaleTone tone : stroke.tones) {
      note.start = std::max(0., due + late + kRoll * string);
      note.force = std::clamp(force * (string++ ? .9 : 1), .05, 1.);
      note.hz = hzOf(tone);
      note.degree = degreeOf(tone);
      notes.push_back(note);
    }
  }
}

}  // namespace

Performance perform(const Score& score) {
  Performance performance{std::vector<Notes>(score.parts.size()), score.loops ? 0 : .05};  // a moment for early hands
  for (size_t number = 0; number < score.form.size(); number++) {
    const Section& section = score.form[number];
    const bool ends = number + 1 == score.form.size() && !score.loops;
    const Conductor time{performance.seconds, 60 / score.tempo, section.beats - score.beatsInBar, score.beatsInBar,
                         score.ease * (ends ? 2 : 1)};
    for (size_t part = 0; part < score.parts.size(); part++)
      play(section.melodies[part], score.parts[part], score.tonicHz, time, Chance(part * 977 + number * 31 + 5),
           performance.notes[part]);
    performance.seconds = time.at(section.beats);
  }
  for (Notes& notes : performance.notes) std::ranges::stable_sort(notes, {}, &Note::start);
  return performance;
}

}  // namespace sound
