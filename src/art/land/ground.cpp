#include "art/land/ground.hpp"

#include <array>

#include "art/brush/silk.hpp"

namespace art {
namespace {

constexpr Colour kWheat = rgb(0xE4D2A4), kMeadow = rgb(0xD9CEA0), kSteppe = rgb(0xDBCA99), kLoess = rgb(0xDEBB84),
                 kDune = rgb(0xE9D09E), kPlateau = rgb(0xCEC0A4), kGreenWash = rgb(0xB6BE8E), kBank = rgb(0xACB884),
                 kSlopeShade = rgb(0x9E8E64), kSlopeLight = rgb(0xEEDEAC), kDuneLine = rgb(0xB28E5C),
                 kBalk = rgb(0x8A744C), kReeds = rgb(0xAAB486), kPool = rgb(0x96AC9C), kReedLine = rgb(0x5C7668),
                 kSeaRim = rgb(0x969268), kLakeRim = rgb(0x929670), kShallows = rgb(0xABB7A0), kSea = rgb(0x7D968F),
                 kDeepSea = rgb(0x627F80), kWave = rgb(0x425C60), kFoam = rgb(0xCED4BE), kRipple = rgb(0x546C6A),
                 kYellowed = rgb(0xCCA46C), kMountainWash = rgb(0x9BB08A);
constexpr Colour kCrops[] = {rgb(0xB8BE78), rgb(0xD4BE76), rgb(0xC4B880)};
constexpr P kLoessMiddle{9250, 6350}, kLoessHalfAxes{1900, 1050};

// What changes slowly is worked out every few dots and blended between: that is most of the painting's cost saved.
template <size_t count> class Lattice {
 public:
  using Values = std::array<float, count>;

  template <class ValuesAt> Lattice(const Sheet& sheet, double points, ValuesAt valuesAt)
      : stride(std::max(1, int(points / sheet.dot))), columns(sheet.width / stride + 2) {
    for (int row = 0; row < sheet.height / stride + 2; row++)
      for (int column = 0; column < columns; column++)
        knots.push_back(valuesAt(sheet.pointOf(column * stride, row * stride)));
  }

  // Calls visit(x, y, values) for every dot of the sheet.
  template <class Visit> void eachDot(const Sheet& sheet, Visit visit) const {
    for (int y = 0; y < sheet.height; y++) {
      const Values* upper = &knots[y / stride * columns];
      const float down = float(y % stride) / stride;
      for (int left = 0; left < sheet.width; left += stride, upper++) {
        const Values first = blend(upper[0], upper[columns], down), last = blend(upper[1], upper[columns + 1], down);
        for (int x = left; x < std::min(left + stride, sheet.width); x++)
          visit(x, y, blend(first, last, float(x - left) / stride));
      }
    }
  }

 private:
  static Values blend(const Values& from, const Values& to, float share) {
    Values values;
    for (size_t i = 0; i < count; i++) values[i] = from[i] + (to[i] - from[i]) * share;
    return values;
  }

  int stride, columns;
  std::vector<Values> knots;
};

enum Trait {
  red,  // of earth or water, without what is drawn on it
  green,
  blue,
  wash,    // broad unevenness of the pigment
  inland,  // the three shores' distances
  inLake,
  inMarsh,
  lines,      // how strongly waves or dunes are drawn
  lineWaver,  // and how far they stray from the straight
  tilled,
  fieldWaverX,
  fieldWaverY,
  traitCount
};
using Traits = Lattice<traitCount>::Values;

double plateauAt(const Landscape& land, P point) { return ramp(2700, 4300, land.height.at(point)); }
double desertAt(const Landscape& land, P point) {
  return ramp(.17, .05, land.wetness.at(point)) * (1 - plateauAt(land, point));
}

Colour soilAt(const Landscape& land, P point, double uneven) {
  const double wet = land.wetness.at(point), plateau = plateauAt(land, point);
  const P fromLoess{(point.x - kLoessMiddle.x) / kLoessHalfAxes.x, (point.y - kLoessMiddle.y) / kLoessHalfAxes.y};
  const double loess = ramp(1.5, .1, fromLoess.x * fromLoess.x + fromLoess.y * fromLoess.y + uneven * 1.3);
  Colour soil = mix(kWheat, kMeadow, ramp(.55, .85, wet));
  soil = mix(soil, kSteppe, ramp(.5, .26, wet));
  soil = mix(soil, kLoess, loess * .62 * (1 - plateau));
  soil = mix(soil, kDune, desertAt(land, point));
  return mix(soil, kPlateau, plateau * .85);
}

// Relief is a tint, lit from the upper left, and never black.
Colour lit(Colour earth, const Landscape& land, P point, double mountains) {
  const double fall = land.height.at(point - P{26, 26}) - land.height.at(point + P{26, 26});
  const double crumple = patches(point, {64, 52}, 3, 91) - patches(point + P{9, 9}, {64, 52}, 3, 91);
  const double light =
      std::clamp(fall * .0011, -.2, .16) + std::clamp(crumple * 1.5, -.2, .2) * (mountains * .45 + .06);
  if (light < 0) return mix(earth, kSlopeShade, std::min(.75, -light * 2.1));
  return mix(earth, kSlopeLight, std::min(.6, light * 2));
}

Colour earthAt(const Landscape& land, P point, double uneven, double mountains) {
  const double wet = land.wetness.at(point), mottle = patches(point, {130, 110}, 3, 13) - .5;
  Colour earth = brightened(soilAt(land, point, uneven), 1 + uneven * .16 + mottle * .1);
  earth = mix(earth, kGreenWash, ramp(.5, .78, patches(point, {520, 400}, 3, 55)) * ramp(.3, .7, wet) * .42);
  const double oasis = (.22 + .4 * ramp(.4, .05, wet)) * (1 - plateauAt(land, point) * .6);
  earth = mix(earth, kBank, ramp(130, 10, land.riverBank.at(point)) * oasis);
  // Where no peak found room the ground still tells that this is no way, and the valleys stay pale.
  const double wild = ramp(.2, .6, mountains) * ramp(-4, 46, land.room.at(point)) * ramp(.15, .5, wet);
  earth = mix(earth, kMountainWash, wild * (.5 + mottle * .7));
  return lit(earth, land, point, mountains);
}

void describeEarth(Traits& traits, const Landscape& land, P point) {
  const double mountains = land.mountains(point);
  const Colour earth = earthAt(land, point, traits[wash], mountains);
  traits[red] = earth.r;
  traits[green] = earth.g;
  traits[blue] = earth.b;
  traits[tilled] = ramp(330, 130, land.farmland.at(point)) * ramp(.2, .4, land.wetness.at(point)) *
                   std::max(0., 1 - mountains * 2.2) * (1 - plateauAt(land, point));
  traits[fieldWaverX] = 8 * patches(point, {60, 60}, 1, 71) + 110 * patches(point, {520, 300}, 1, 74);
  traits[fieldWaverY] = 8 * patches(point, {60, 60}, 1, 72) + 110 * patches(point, {300, 520}, 1, 75);
  if (const double desert = desertAt(land, point); desert > 0) {
    traits[lines] = desert * ramp(.42, .62, patches(point, {240, 150}, 2, 63));
    traits[lineWaver] = 34 * patches(point, {70, 110}, 1, 61) + 90 * patches(point, {260, 300}, 1, 62);
  }
}

// Long waves that gather and dissolve.
void describeWater(Traits& traits, P point) {
  const P drifted = point + P{60 * patches(point, {300, 160}, 1, 41), 0};
  traits[lines] = ramp(.5, .7, patches(drifted, {260, 95}, 2, 44));
  traits[lineWaver] = 56 * patches(point, {150, 150}, 1, 42) + 18 * patches(point, {40, 70}, 1, 43);
}

Traits traitsAt(const Landscape& land, P point, double dot) {
  Traits traits{};
  const double fray = patches(point, {21, 21}, 2, 5) - .5;
  traits[wash] = patches(point, {900, 700}, 3, 3) - .5;
  traits[inland] = land.inland.at(point) + fray * 18;
  traits[inLake] = land.inLake.at(point) + fray * 12;
  traits[inMarsh] = land.inMarsh.at(point);
  const double ashore = std::min(traits[inland], -traits[inLake]);
  if (ashore > -20 - dot) describeEarth(traits, land, point);
  if (ashore < 0) describeWater(traits, point);
  if (std::abs(ashore) < 8) traits[lines] = 0;  // dunes and waves do not run into each other
  return traits;
}

Colour withFields(Colour earth, P point, double tilledShare, const Sheet& sheet) {
  constexpr P kPlot{46, 34};
  const double column = std::floor(point.x / kPlot.x);
  const double staggered = point.y + (int(column) % 2) * kPlot.y / 2;
  const double row = std::floor(staggered / kPlot.y);
  Dice dice = diceOf(int(column), int(row), 73);
  const double need = dice.in(.15, 1);  // far from the gates only a plot here and there is worth tilling
  tilledShare = ramp(need - .15, need + .1, tilledShare);
  if (tilledShare == 0) return earth;
  const double furrow = dice.chance(.5) ? point.y / 6.5 : point.x / 7;
  earth = mix(earth, kCrops[dice.upTo(std::size(kCrops))], tilledShare * .5);
  earth = brightened(earth, 1 - .09 * stripe(furrow, .2) * tilledShare * sheet.fineness);
  const P within{point.x - column * kPlot.x, staggered - row * kPlot.y};
  const double toEdge = std::min({within.x, kPlot.x - within.x, within.y, kPlot.y - within.y});
  return mix(earth, kBalk, ramp(2, .3, toEdge) * tilledShare * .4 * sheet.fineness);
}

Colour withMarsh(Colour earth, P point, double depth, const Sheet& sheet) {
  const double boggy = ramp(-26, 10, depth + (patches(point, {130, 110}, 3, 13) - .5) * 60);
  earth = mix(earth, mix(kReeds, kPool, ramp(.46, .58, patches(point, {74, 36}, 3, 81))), boggy * .85);
  if (patches(point, {26, 9}, 1, 82) < .45) return earth;
  const double phase = point.y / 10 + 2 * patches(point, {30, 30}, 1, 83);
  return mix(earth, kReedLine, stripe(phase, .12) * boggy * .35 * sheet.fineness);
}

Colour landColour(const Traits& traits, P point, const Sheet& sheet) {
  Colour earth{traits[red], traits[green], traits[blue]};
  if (traits[lines] > 0)
    earth =
        mix(earth, kDuneLine, stripe((point.y + traits[lineWaver]) / 19, .12) * traits[lines] * .55 * sheet.fineness);
  if (traits[tilled] > .02)
    earth = withFields(earth, point + P{traits[fieldWaverX], traits[fieldWaverY]}, traits[tilled], sheet);
  if (traits[inMarsh] > -60) earth = withMarsh(earth, point, traits[inMarsh], sheet);
  if (traits[inland] < 70) earth = mix(earth, kSeaRim, ramp(70, 6, traits[inland]) * .4);
  if (traits[inLake] > -26) earth = mix(earth, kLakeRim, ramp(-26, -3, traits[inLake]) * .35);
  return earth;
}

Colour openWater(double offshore, double deepAt) {
  return mix(mix(kShallows, kSea, ramp(0, 150, offshore)), kDeepSea, ramp(150, deepAt, offshore));
}

Colour waterColour(const Traits& traits, P point, const Sheet& sheet) {
  const bool isSea = traits[inland] < -traits[inLake];
  const double offshore = std::max(0., isSea ? -traits[inland] : traits[inLake] * 1.6);
  Colour water = brightened(openWater(offshore, isSea ? 1500 : 600), 1 + traits[wash] * .12);
  if (traits[lines] > 0) {
    const double phase = (point.y + traits[lineWaver]) / 15.5, halfWidth = .07 + .035 * sheet.dot;
    water = mix(water, kWave, stripe(phase, halfWidth) * traits[lines] * .5 * sheet.fineness);
    water = mix(water, kFoam, stripe(phase + .16, halfWidth) * traits[lines] * .28 * sheet.fineness);
  }
  if (offshore > 62) return water;
  return mix(water, kRipple,
             stripe(offshore / 13, .1 + .05 * sheet.dot) * ramp(62, 8, offshore) * .32 * sheet.fineness);
}

Colour groundColour(const Traits& traits, P point, const Sheet& sheet) {
  const double ashore = std::min(traits[inland], -traits[inLake]);
  const double inkReach = .9 * sheet.dot + 1.7;
  if (ashore > inkReach + 1) return landColour(traits, point, sheet);
  if (ashore < -inkReach - 1) return waterColour(traits, point, sheet);
  const Colour shore = mix(landColour(traits, point, sheet), waterColour(traits, point, sheet),
                           ramp(.6 * sheet.dot, -.6 * sheet.dot, ashore));
  return mix(shore, kMapInk, ramp(inkReach, .2 * sheet.dot + .5, std::abs(ashore + .5)) * .7);
}

}  // namespace

void paintGround(Sheet& sheet, const Landscape& land) {
  const Lattice<traitCount> lattice(sheet, 4, [&](P point) { return traitsAt(land, point, sheet.dot); });
  lattice.eachDot(sheet, [&](int x, int y, const Traits& traits) {
    sheet.set(x, y, groundColour(traits, sheet.pointOf(x, y), sheet));
  });
}

void paintPlainGround(Sheet& sheet, const Landscape& land) {
  constexpr Colour kGreenHills = rgb(0x8FA88C), kDryHills = rgb(0xB7A482);
  for (int y = 0; y < sheet.height; y++)
    for (int x = 0; x < sheet.width; x++) {
      const P point = sheet.pointOf(x, y);
      const Colour hills = mix(kDryHills, kGreenHills, ramp(.1, .55, land.wetness.at(point)));
      const Colour earth = mix(soilAt(land, point, 0), hills, ramp(.15, .8, land.mountains(point)) * .7);
      const double ashore = std::min(land.inland.at(point), -land.inLake.at(point));
      const Colour ground = mix(earth, openWater(60 - ashore, 4000), ramp(sheet.dot / 2, -sheet.dot / 2, ashore));
      sheet.set(x, y, mix(ground, kMapInk, ramp(sheet.dot * 1.1, 0, std::abs(ashore)) * .4));
    }
}

void ageSheet(Sheet& sheet) {
  enum { yellowing, light, count };
  const Lattice<count> lattice(sheet, 32, [](P point) {
    const double toRim = std::min({point.x, kMapWidth - point.x, point.y, kMapHeight - point.y});
    return std::array{float(.07 + .1 * ramp(.5, .8, patches(point, {1500, 1300}, 3, 103))),
                      float(1 - .2 * ramp(900, 0, toRim))};
  });
  const int left = int(sheet.corner.x / sheet.dot), top = int(sheet.corner.y / sheet.dot);
  lattice.eachDot(sheet, [&](int x, int y, const auto& age) {
    const double grain = 1 + (grainOfSilk(left + x, top + y) - 1) * .7 * sheet.fineness;
    sheet.set(x, y, brightened(mix(sheet.get(x, y), kYellowed, age[yellowing]), age[light] * grain));
  });
}

}  // namespace art
