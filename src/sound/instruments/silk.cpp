// A few soft bowed players, none quite together. A bed under the others, never a solo.
#include "sound/filters.hpp"
#include "sound/instruments/instruments.hpp"

namespace sound {
namespace {

struct Desk {
  double cents, weight;
};
constexpr Desk kDesks[] = {{0, 1.7}, {-4, .8}, {1, .8}, {3, .8}};  // the first leads and holds the pitch

// The corner is rounded, else it would alias.
double saw(double phase, double step) {
  const double plain = 2 * phase - 1;
  if (phase < step) return plain + std::pow(phase / step - 1, 2);
  if (phase > 1 - step) return plain - std::pow((phase - 1) / step + 1, 2);
  return plain;
}

void bow(const Note& note, const Desk& desk, Wave& out, Chance& chance) {
  constexpr double kRise = .45, kFall = 1.1;
  const double sway = chance.between(0, 6);
  const double vibratoHz = chance.between(4.2, 5.2);
  const double late = chance.between(0, .06);
  // They start nearly in phase: with free phases some notes would cancel and vanish.
  double phase = std::fmod(note.hz * late + chance.between(0, .12), 1.);
  double step = 0;
  LowPass wood(350 + note.hz * 1.4), hair(900 + note.hz * 1.6 + 900 * note.force);
  HighPass floor(note.hz / 2);
  const double gain = .1 * desk.weight * (.2 + .8 * note.force);
  const size_t first = samplesOf(note.start + late),
               last = std::min(out.size(), first + samplesOf(note.length + kFall));
  for (size_t i = first; i < last; i++) {
    const double since = secondsOf(i - first);
    if ((i - first) % 32 == 0) {
      const double trembling = .05 * ease(since - .3) * std::sin(sway + 2 * kPi * vibratoHz * since);
      step = note.hz * fromSemitones(desk.cents / 100 + trembling) / kRate;
    }
    phase += step;
    if (phase >= 1) phase -= 1;
    const double bowLeft = 1 - .4 * ease(2 * since / note.length - 1);
    const double loud = ease(since / kRise) * bowLeft * ease(secondsOf(last - i) / kFall);
    out[i] += static_cast<float>(gain * loud * floor(hair(wood(saw(phase, step)))));
  }
}

}  // namespace

void playSilk(const Notes& notes, Wave& out, Chance& chance) {
  for (const Note& note : notes)
    for (const Desk& desk : kDesks) bow(note, desk, out, chance);
}

}  // namespace sound
