#include "sound/studio/loudness.hpp"

#include <array>

namespace sound {
namespace {

struct Biquad {
  std::array<double, 3> forward;
  std::array<double, 2> back, state{};

  double operator()(double in) {
    const double out = forward[0] * in + state[0];
    state = {forward[1] * in - back[0] * out + state[1], forward[2] * in - back[1] * out};
    return out;
  }
};

// The two stages of the K weighting, from their analogue description.
Biquad stage(double hz, double sharpness, double highGain, double bandGain, double lowGain) {
  const double warp = std::tan(kPi * hz / kRate), band = warp / sharpness, low = warp * warp, sum = 1 + band + low;
  return {{(highGain + bandGain * band + lowGain * low) / sum, 2 * (lowGain * low - highGain) / sum,
           (highGain - bandGain * band + lowGain * low) / sum},
          {2 * (low - 1) / sum, (1 - band + low) / sum}};
}

// The weighted power of each 400 ms, a tenth of a second apart.
std::vector<double> blockPowers(const Stereo& sound) {
  const size_t hop = samplesOf(.1);
  std::vector<double> tenths(std::max<size_t>(4, sound.size() / hop + 1));
  for (const Wave* channel : {&sound.left, &sound.right}) {
    Biquad head = stage(1681.97445, .70717524, fromDecibels(3.99984385), fromDecibels(1.99858908), 1);
    Biquad lowCut = stage(38.135471, .50032704, 1.005, 0, 0);
    for (size_t i = 0; i < sound.size(); i++) tenths[i / hop] += std::pow(lowCut(head((*channel)[i])), 2);
  }
  std::vector<double> blocks;
  for (size_t i = 3; i < tenths.size(); i++)
    blocks.push_back((tenths[i - 3] + tenths[i - 2] + tenths[i - 1] + tenths[i]) / (4. * hop));
  return blocks;
}

double lufsOf(double power) { return -.691 + 10 * std::log10(std::max(power, 1e-12)); }

double meanAbove(const std::vector<double>& blocks, double gate) {
  double sum = 0, count = 0;
  for (double power : blocks) {
    if (lufsOf(power) <= gate) continue;
    sum += power;
    count++;
  }
  return lufsOf(count > 0 ? sum / count : 0);
}

void scale(Stereo& sound, size_t index, double gain) {
  sound.left[index] *= static_cast<float>(gain);
  sound.right[index] *= static_cast<float>(gain);
}

void amplify(Stereo& sound, double decibels) {
  const double gain = fromDecibels(decibels);
  for (size_t i = 0; i < sound.size(); i++) scale(sound, i, gain);
}

double peakAt(const Stereo& sound, size_t index) {
  return std::max(std::abs(sound.left[index]), std::abs(sound.right[index]));
}

// A slow hand on the fader: what rises above the mean is brought half-way back, so that a single pluck after a silence
// does not startle someone who plays for hours.
void soften(Stereo& sound, double aboveDecibels, bool loops) {
  const double up = 1 - std::exp(-1 / (.025 * kRate)), down = 1 - std::exp(-1 / (.4 * kRate));
  double level = 0;
  const auto follow = [&](size_t i) {
    const double power = std::pow(sound.left[i], 2) + std::pow(sound.right[i], 2);
    level += (power > level ? up : down) * (power - level);
  };
  for (size_t i = 0; loops && i < sound.size(); i++) follow(i);
  for (size_t i = 0; i < sound.size(); i++) {
    follow(i);
    const double over = 10 * std::log10(level + 1e-9) - aboveDecibels;
    scale(sound, i, fromDecibels(-std::log1p(std::exp(over / 2))));  // a soft knee
  }
}

// With three more points before the next sample, by a short windowed sinc.
double truePeakAt(const Stereo& sound, size_t index) {
  constexpr int kTaps = 16;
  static const auto phases = [] {
    std::array<std::array<double, kTaps>, 3> all;
    for (int phase = 0; phase < 3; phase++)
      for (int tap = 0; tap < kTaps; tap++) {
        const double angle = kPi * (tap - 7 - (phase + 1) / 4.);
        all[phase][tap] = std::sin(angle) / angle * std::pow(std::cos(angle / (kTaps + 1)), 2);
      }
    return all;
  }();
  double peak = peakAt(sound, index);
  for (const Wave* channel : {&sound.left, &sound.right})
    for (const auto& weights : phases) {
      double between = 0;
      for (int tap = 0; tap < kTaps; tap++)
        between += weights[tap] * (*channel)[(index + sound.size() + tap - 7) % sound.size()];
      peak = std::max(peak, std::abs(between));
    }
  return peak;
}

// The lowest gain that the next 5 ms need, let go slowly, then averaged over those 5 ms: smooth, and never too late.
// Every piece is taken as a ring: one that does not loop is silent at both ends.
void limit(Stereo& sound, double ceiling) {
  constexpr size_t kAhead = 220;
  const size_t size = sound.size();
  std::vector<double> gains(size, 1);
  for (size_t i = 0; i < size; i++) {
    const double peak = peakAt(sound, i) > ceiling / 2 ? truePeakAt(sound, i) : 0;
    for (size_t early = 0; peak > ceiling && early <= kAhead; early++) {
      double& gain = gains[(i + size - early) % size];
      gain = std::min(gain, ceiling / peak);
    }
  }
  const double release = 1 - std::exp(-1 / (.12 * kRate));
  double held = 1;
  for (int round = 0; round < 2; round++)
    for (double& gain : gains) gain = held = std::min(gain, held + release * (1 - held));
  double sum = 0;
  for (size_t i = size - kAhead; i < size; i++) sum += gains[i];
  for (size_t i = 0; i < size; i++) {
    sum += gains[i] - gains[(i + size - kAhead) % size];
    scale(sound, i, sum / kAhead);
  }
}

}  // namespace

Loudness measure(const Stereo& sound) {
  const std::vector<double> blocks = blockPowers(sound);
  return {meanAbove(blocks, meanAbove(blocks, -70) - 10), lufsOf(std::ranges::max(blocks))};
}

void masterPiece(Stereo& sound, double loudness, bool loops) {
  amplify(sound, loudness - measure(sound).whole);
  soften(sound, loudness + 1, loops);
  for (int round = 0; round < 2; round++) {  // limiting costs loudness
    amplify(sound, loudness - measure(sound).whole);
    limit(sound, fromDecibels(-1.5));
  }
}

void levelEffect(Stereo& sound, double loudness) {
  constexpr double kHeadroom = 4;
  double peak = 1e-9;
  for (size_t i = 0; i < sound.size(); i++) peak = std::max(peak, peakAt(sound, i));
  amplify(sound, std::min(loudness - measure(sound).loudest, -kHeadroom - 20 * std::log10(peak)));
}

}  // namespace sound
