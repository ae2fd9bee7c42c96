// Listening with numbers.
#include <complex>

#include "sound/effect.hpp"
#include "sound/music.hpp"
#include "sound/studio/loudness.hpp"

namespace sound {
namespace {

// How far the partial near `hz` is off: its phase against an exact sine, window after window.
double centsOff(const Wave& wave, double hz) {
  // The windows reach from .45 to 1.95 seconds (.45 + 20 × .05 + .5), so `wave` must be at least
  // that long.
  const size_t first = samplesOf(.45), window = samplesOf(.5), hop = samplesOf(.05), hops = 20;
  double turned = 0;
  std::complex<double> last;
  for (size_t step = 0; step <= hops; step++) {
    std::complex<double> sum;
    for (size_t i = 0; i < window; i += 4) {
      const size_t at = first + step * hop + i;
      // The squared sine fades each window in and out so that other partials leak in less.
      // Multiplying by the counter-rotating wave leaves a sum that stands still if the partial is
      // exactly at `hz`. Every fourth sample is enough for that.
      sum += std::pow(std::sin(kPi * i / window), 2) * wave[at] * std::polar(1., -2 * kPi * hz * secondsOf(at));
    }
    // `arg` gives at most half a turn, so between hops of .05 seconds an error is told apart only
    // up to 10 Hz either way.
    if (step > 0) turned += std::arg(sum / last);
    last = sum;
  }
  // The hops span one second, so one full turn is 1 Hz: at 440 Hz about 3.9 cents.
  return 100 * semitonesBetween(hz, hz + turned / (2 * kPi * secondsOf(hops * hop)));
}

// The largest swing to either side; the wave must not be empty.
double peakOf(const Wave& wave) { return std::max(std::ranges::max(wave), -std::ranges::min(wave)); }

TEST(Instruments, AreInTuneOverTheirRange) {
  const struct {
    std::string name;
    double lowest, highest;
  } instruments[] = {{"guqin", 73, 494}, {"guzheng", 110, 1175}, {"pipa", 147, 988},
                     {"xiao", 262, 988}, {"bells", 262, 1175},   {"silk", 110, 784}};
  // The geometric mean lies midway in pitch: for the guqin about 190 Hz between 73 and 494.
  for (const auto& [name, lowest, highest] : instruments)
    for (double hz : {lowest, std::sqrt(lowest * highest), highest}) {
      Wave wave(samplesOf(2.1));
      // A fixed seed, so that each run hears the same notes.
      Chance chance(1);
      findPlayer(name)({{.length = 2, .hz = hz}}, wave, chance);
      EXPECT_NEAR(centsOff(wave, hz), 0, 3) << name << " at " << hz;
    }
}

// The standard's own example: a full sine of 997 Hz in one channel reads -3.01.
TEST(Loudness, IsThatOfTheStandard) {
  Stereo sine(samplesOf(4));
  for (size_t i = 0; i < sine.size(); i++) sine.left[i] = static_cast<float>(std::sin(2 * kPi * 997 * secondsOf(i)));
  EXPECT_NEAR(measure(sine).whole, -3.01, .05);
}

TEST(Music, IsAsLoudAsAskedWithoutClippingAndLoopsWithoutASeam) {
  const std::string piece =
      "tempo 120\nloudness -13\nmode yu 1=F\npart qin guqin octave -1\npart drum drum\npart silk silk\nsection a\n"
      "qin: 0 6, 1 3\ndrum: 0 ff 1! 0-\nsilk: 0- 6,+3-\nform a a\n";
  const Stereo once = render(readScore(piece, "once")), loop = render(readScore(piece + "loop\nease 0", "loop"));
  for (const Stereo* sound : {&once, &loop}) {
    EXPECT_NEAR(measure(*sound).whole, -13, .5);
    EXPECT_LT(peakOf(sound->left), fromDecibels(-1.4));
  }
  // The piece that does not loop has to have died away by its end.
  EXPECT_LT(peakOf({once.left.end() - 200, once.left.end()}), 1e-3);

  // The strings ring over the seam, and the wave bends there no more than just beside it.
  EXPECT_EQ(loop.size(), samplesOf(4));
  // The last 100 samples followed by the first 100, as a listener hears them when the loop starts
  // over; the joint lies between 99 and 100.
  Wave seam(loop.left.end() - 100, loop.left.end());
  seam.insert(seam.end(), loop.left.begin(), loop.left.begin() + 100);
  // The second difference, which is large where the wave jumps or has a corner.
  const auto bend = [&](size_t i) { return std::abs(seam[i - 1] - 2 * seam[i] + seam[i + 1]); };
  float beside = 0;
  // Stops at 97, whose neighbour 98 still lies before the joint. Only the bends at 99 and 100
  // reach across it.
  for (size_t i = 1; i < 98; i++) beside = std::max(beside, bend(i));
  // Silence would pass the check below, so there must be sound at the joint.
  EXPECT_GT(peakOf(seam), .01);
  EXPECT_LT(std::max(bend(99), bend(100)), 1.5 * beside);
}

TEST(Effects, AreLevelledByTheirLoudestMomentAndEndInSilence) {
  const auto effects =
      readEffects("effect ring loudness -24 seconds 1\nbells hz 440 gain 9\neffect slip\nthud hertz 9", "noises.txt");
  // Reading the text above did not throw although its fourth line is wrong: that slip is told only
  // when its effect is rendered.
  const Stereo ring = render(effects[0]);
  EXPECT_NEAR(measure(ring).loudest, -24, .1);
  EXPECT_LT(peakOf({ring.left.end() - 200, ring.left.end()}), 1e-3);
  EXPECT_THAT([&] { render(effects[1]); },
              testing::ThrowsMessage<std::runtime_error>(testing::StartsWith("noises.txt:4:")));
}

}  // namespace
}  // namespace sound
