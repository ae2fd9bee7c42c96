#include <array>

#include "art/land/peaks.hpp"

namespace art {
namespace {

using Pigments = std::array<Colour, 4>;  // from the crest to the foot
constexpr Pigments kGreenRock{rgb(0x26526C), rgb(0x487C80), rgb(0x80A07C), rgb(0xC6B682)};
constexpr Pigments kBareRock{rgb(0x645D56), rgb(0x8D8168), rgb(0xB5A277), rgb(0xD6BE8C)};
constexpr Pigments kLoessRock{rgb(0x96805A), rgb(0xBA9C68), rgb(0xCEB07A), rgb(0xD8BE8A)};
constexpr Colour kLitRock = rgb(0xE8D6A0), kLitSnow = rgb(0xF0EEE2), kShadedSnow = rgb(0xA8B8C0),
                 kGoldThread = rgb(0xE2C884), kMoss = rgb(0x223A36);

// Across a peak, -1 to 1 is its width; upwards, 0 to 1 is its height.
struct Hump {
  double middle, halfWidth, height;
  double squareness, pointedness;
  unsigned seed;

  double topAt(double aside) const {
    const double off = std::abs(aside - middle) / halfWidth;
    if (off >= 1) return -.2;
    const double crag = (noise(aside * 7, 0, seed) - .5) * .11 + (noise(aside * 21, 9, seed) - .5) * .045;
    return height * std::pow(1 - std::pow(off, squareness), pointedness) * (1 + crag) + crag * .3 * (1 - off);
  }
};

Hump humpOf(const Peak& peak, int index, double side, Dice& dice) {
  Hump hump = index == 0
                  ? Hump{dice.in(-.15, .15), dice.in(.62, .76), 1}
                  : Hump{side * (.09 * index + dice.in(.22, .42)), dice.in(.34, .54), dice.in(.86, .98) - .12 * index};
  hump.squareness = dice.in(1.7, 2.6);
  hump.pointedness = peak.form == Peak::ridge ? dice.in(.92, 1.17) : .52;
  hump.seed = peak.seed + index;
  if (peak.form == Peak::tower) {
    hump.squareness = 2.6;
    hump.halfWidth *= 1.15;
  } else if (peak.form == Peak::ridge && dice.chance(.24)) {  // a cliff
    hump.squareness = 3.4;
    hump.pointedness = .42;
    hump.halfWidth *= .82;
  }
  return hump;
}

// The first is the highest and stands behind the others.
std::vector<Hump> humpsOf(const Peak& peak, Dice& dice) {
  const int ridgeHumps = 4 + (peak.height > 70) + (peak.height > 120);
  const int count = peak.form == Peak::tower ? 2 : peak.form == Peak::dome ? 3 : ridgeHumps;
  const double firstSide = dice.chance(.5) ? 1 : -1;
  std::vector<Hump> humps;
  for (int i = 0; i < count; i++) humps.push_back(humpOf(peak, i, i % 2 ? firstSide : -firstSide, dice));
  return humps;
}

Pigments pigmentsOf(const Peak& peak, Dice& dice) {
  Pigments pigments;
  for (size_t i = 0; i < pigments.size(); i++) {
    pigments[i] = mix(kGreenRock[i], kBareRock[i], peak.bare);
    if (peak.form == Peak::dome) pigments[i] = mix(pigments[i], kLoessRock[i], .78);
  }
  const double warmth = dice.in(-.04, .04);
  for (Colour* upper : {&pigments[0], &pigments[1]})
    *upper = {upper->r + warmth, upper->g + warmth * .6, upper->b - warmth * .9};
  return pigments;
}

// Where a hump's crest crosses one column of dots.
struct Crest {
  const Hump* hump;
  double top;
  double slant;  // turns a depth below the crest into the distance from it, in map points
};

class PeakPainter {
 public:
  PeakPainter(Sheet& sheet, const Peak& peak)
      : sheet(sheet), peak(peak), dice(peak.seed), humps(humpsOf(peak, dice)), pigments(pigmentsOf(peak, dice)) {}

  void paintColumn(int x) {
    const double aside = (sheet.pointOf(x, 0).x - peak.foot.x) / (peak.width / 2);
    const double highest = findCrests(aside);
    const double mistTop = .2 + .1 * noise(aside * 3, 0, peak.seed + 9);
    const int last = std::min(sheet.height - 1, sheet.rowOf(peak.foot.y + peak.height * .02));
    for (int y = std::max(0, sheet.rowOf(peak.foot.y - highest * peak.height) - 1); y <= last; y++) {
      const P point = sheet.pointOf(x, y);
      const double up = (peak.foot.y - point.y) / peak.height;
      const auto front = std::find_if(crests.rbegin(), crests.rend(), [&](const Crest& crest) {
        return (crest.top - up) * crest.slant > -sheet.dot / 2;
      });
      if (front == crests.rend()) continue;
      const double covering = std::min(1., (front->top - up) * front->slant / sheet.dot + .5);
      sheet.blend(x, y, rockAt(*front, aside, up, point), covering * ramp(-.02, mistTop, up));
    }
  }

 private:
  double findCrests(double aside) {
    constexpr double kNudge = .02;
    double highest = 0;
    crests.clear();
    for (const Hump& hump : humps) {
      const double top = hump.topAt(aside);
      if (top < -.1) continue;
      const double slope = (hump.topAt(aside + kNudge) - top) * peak.height / (kNudge * peak.width / 2);
      crests.push_back({&hump, top, peak.height / std::sqrt(1 + std::min(slope * slope, 9.))});
      highest = std::max(highest, top);
    }
    return highest;
  }

  Colour rockAt(const Crest& crest, double aside, double up, P point) const {
    const Hump& hump = *crest.hump;
    const double down = std::clamp((crest.top - up) / std::max(.3, hump.height), 0., 1.);
    const double flank = (aside - hump.middle) / hump.halfWidth;
    const int band = std::min(2, int(down * 3));
    Colour rock = mix(pigments[band], pigments[band + 1], down * 3 - band);
    rock = brightened(rock, 1.06 - .2 * ramp(-.5, .8, flank));

    // Strokes like hemp fibres fall from the crest and fan out.
    const double fan = flank / (.3 + .85 * down);
    const double fibre = noise(fan * 6.5, down * 2.2, hump.seed) * .65 + noise(fan * 15, down * 4 + 7, hump.seed) * .35;
    rock = mix(rock, brightened(pigments[0], .55), ramp(.56, .74, fibre) * (1 - down * .75) * .5 * sheet.fineness);
    rock = mix(rock, kLitRock, ramp(.42, .25, fibre) * (1 - down) * .2);
    if (peak.snow > 0) {
      const double snow = ramp(.55 * peak.snow + .06, .3 * peak.snow, down + (fibre - .5) * .35) * peak.snow;
      rock = mix(rock, mix(kLitSnow, kShadedSnow, ramp(-.1, .6, flank)), snow * .94);
    }
    return withMoss(withContour(rock, (crest.top - up) * crest.slant), point, down);
  }

  // One line of ink along the crest, and a thread of gold inside it.
  Colour withContour(Colour rock, double belowCrest) const {
    const double width = .9 + .006 * peak.height + .35 * sheet.dot;
    if (belowCrest > width * 3.2) return rock;
    rock = mix(rock, kGoldThread, ramp(width * 3.2, width * 1.6, belowCrest) * .3);
    return mix(rock, kMapInk, ramp(width * 1.15, width * .35, belowCrest) * .86);
  }

  Colour withMoss(Colour rock, P point, double down) const {
    if (peak.bare > .6 || peak.snow > .5 || peak.form == Peak::dome) return rock;
    constexpr P kSpacing{8.5, 7.5};
    const int column = int(point.x / kSpacing.x), row = int(point.y / kSpacing.y);
    Dice spot = diceOf(column, row, 33);
    if (!spot.chance(.06 + .42 * (1 - peak.bare) * ramp(.5, .08, down))) return rock;
    const P off = point - P{(column + spot.in(.3, .7)) * kSpacing.x, (row + spot.in(.3, .7)) * kSpacing.y};
    return mix(rock, kMoss, ramp(3.2, 1.4, std::sqrt(off.x * off.x + off.y * off.y * 1.7)) * .7 * sheet.fineness);
  }

  Sheet& sheet;
  const Peak& peak;
  Dice dice;
  std::vector<Hump> humps;
  Pigments pigments;
  std::vector<Crest> crests;  // of the column at hand
};

}  // namespace

void paint(Sheet& sheet, const Peak& peak) {
  const double reach = peak.width * .72;
  if (!sheet.shows(peak.foot, std::max(reach, peak.height * 1.15))) return;
  PeakPainter painter(sheet, peak);
  const int last = std::min(sheet.width - 1, sheet.columnOf(peak.foot.x + reach));
  for (int x = std::max(0, sheet.columnOf(peak.foot.x - reach)); x <= last; x++) painter.paintColumn(x);
}

}  // namespace art
