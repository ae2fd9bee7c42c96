// A hide over a barrel. The stroke stretches the hide, so the pitch starts a little high and sinks.
// The written degree chooses the stroke: 1 the middle, 2 half-way, 3 near the edge, 5 the wooden rim.
#include "sound/filters.hpp"
#include "sound/instruments/instruments.hpp"

namespace sound {
namespace {

struct HideMode {
  double ratio, atMiddle, atEdge, ring;
};
constexpr HideMode kHide[] = {{1, .85, .5, .9},      {1.51, .4, .5, .6},    {2, .38, .45, .45},
                              {2.44, .26, .35, .32}, {2.93, .07, .25, .24}, {3.6, .04, .15, .18}};

double hideAt(double phase, double since, double edge) {
  double sum = 0;
  for (const HideMode& mode : kHide)
    if (since < mode.ring * 1.5)
      sum += std::lerp(mode.atMiddle, mode.atEdge, edge) * std::sin(mode.ratio * phase) *
             std::exp(-6.9 * since / mode.ring);
  return sum * ease(since / .003);
}

void strike(const Note& note, Wave& out, Chance& chance) {
  const bool rim = note.degree == 5;
  const double force = .2 + .8 * note.force, edge = note.degree == 1 ? 0 : note.degree == 2 ? .45 : 1;
  const double hz = 78 * (1 + .25 * edge) * chance.between(.995, 1.005);
  LowPass thud(180 + 700 * note.force), barrel(900 + 500 * edge);
  BandPass stick(rim ? 900 : 420, rim ? 5 : 1.2), hoop(1650, 6);
  double phase = 0;
  const size_t first = samplesOf(note.start), last = std::min(out.size(), first + samplesOf(rim ? .4 : 1.3));
  for (size_t i = first; i < last; i++) {
    const double since = secondsOf(i - first), noise = chance.noise();
    phase += 2 * kPi * hz * (1 + .16 * force * std::exp(-since / .05)) / kRate;
    double sample = rim ? 0 : hideAt(phase, since, edge);
    if (since < .35) {
      const double wood = stick(noise) * std::exp(-since / .012) + (rim ? hoop(noise) * std::exp(-since / .009) : 0);
      sample += 2.4 * force * barrel(thud(noise)) * std::exp(-since / .035) * ease(since / .002);
      sample += (rim ? .9 : .6) * wood * ease(since / .001);
    }
    // A hide gives only so far: the strongest strokes are rounded, not taller.
    out[i] += static_cast<float>(.42 * std::tanh(1.3 * force * force * sample) * ease(secondsOf(last - i) / .045));
  }
}

}  // namespace

void playDrum(const Notes& notes, Wave& out, Chance& chance) {
  for (const Note& note : notes) strike(note, out, chance);
}

}  // namespace sound
