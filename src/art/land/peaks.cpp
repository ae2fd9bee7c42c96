#include "art/land/peaks.hpp"

namespace art {
namespace {

constexpr double kLowestPeak = 22, kShoreMargin = 26;

bool isWithin(P point, P middle, P halfAxes) {
  return length(P{(point.x - middle.x) / halfAxes.x, (point.y - middle.y) / halfAxes.y}) < 1;
}

Peak::Form formAt(const Landscape& land, P foot) {
  const double metres = land.height.at(foot);
  if (isWithin(foot, {9650, 13000}, {1500, 900}) && metres < 1500) return Peak::tower;
  if (isWithin(foot, {9100, 6300}, {1700, 1000}) && metres < 2000 && land.ridges.at(foot) < .45) return Peak::dome;
  return Peak::ridge;
}

Peak propose(const Landscape& land, P foot, double mountains, Dice& dice) {
  Peak peak{.foot = foot, .form = formAt(land, foot)};
  peak.height = (34 + 196 * std::pow(mountains, 1.35)) * dice.in(.72, 1.22);
  if (peak.form == Peak::tower) peak.height = std::clamp(peak.height, 55., 130.);
  if (peak.form == Peak::dome) peak.height *= .62;
  constexpr P kBreadths[] = {{1.25, 1.8}, {.62, .87}, {2, 2.5}};  // least and most, by form
  peak.width = peak.height * dice.in(kBreadths[peak.form].x, kBreadths[peak.form].y);
  peak.bare = ramp(.55, .1, land.wetness.at(foot));
  peak.snow = ramp(3700, 5000, land.height.at(foot) + (mountains - .6) * 900) * ramp(.45, .8, mountains);
  peak.seed = dice.upTo(1 << 24);
  return peak;
}

// Beside a road through the mountains small peaks close the ranks, so that a pass is a gap with a road in it.
void proposeFlankers(std::vector<Peak>& proposed, const Landscape& land, Peak great, Dice& dice) {
  for (int i = 0; i < 4; i++) {
    Peak small = great;
    small.foot = great.foot + P{dice.in(-20, 20), dice.in(-20, 20)};
    small.height = dice.in(28, 54);
    small.width = small.height * great.width / great.height;
    small.seed = dice.upTo(1 << 24);
    const double room = land.room.at(small.foot);
    if (room > 8 && room < 110 && land.isDry(small.foot, kShoreMargin)) proposed.push_back(small);
  }
}

std::vector<Peak> proposeAll(const Landscape& land) {
  constexpr double kHills = .13, kMountains = .3;
  std::vector<Peak> proposed;
  scatter(40, 7, [&](P foot, Dice& dice) {
    if (!land.isDry(foot, kShoreMargin)) return;
    const double mountains = land.mountains(foot) * (.72 + .56 * patches(foot, {420, 330}, 2, 31));
    if (mountains < kHills || (mountains < kMountains && !dice.chance(mountains * 2.6))) return;
    const Peak peak = propose(land, foot, mountains, dice);
    proposed.push_back(peak);
    if (peak.form == Peak::ridge && mountains > kMountains) proposeFlankers(proposed, land, peak, dice);
  });
  std::ranges::stable_sort(proposed, std::greater(), &Peak::height);
  return proposed;
}

// Over its whole body, not only at its foot.
bool coversNothing(const Landscape& land, const Peak& peak) {
  const double margin = std::max(3., peak.height * .08);
  for (double up : {.04, .28, .52, .76, 1.})
    for (double aside : {-.44, -.22, 0., .22, .44}) {
      const P point = peak.foot + P{aside * (1 - .55 * up * up) * peak.width, -up * peak.height};
      if (land.room.at(point) <= margin) return false;
    }
  return true;
}

bool shrinkToFit(const Landscape& land, Peak& peak) {
  for (int tries = 0; tries < 4 && peak.height >= kLowestPeak; tries++) {
    if (coversNothing(land, peak)) return true;
    peak.height *= .66;
    peak.width *= .66;
  }
  return false;
}

// The peaks that stand already, by squares of the map.
class Standing {
 public:
  bool crowds(const Peak& peak) const {
    const int column = int(peak.foot.x / kSide), row = int(peak.foot.y / kSide);
    for (int y = std::max(0, row - 1); y <= std::min(kRows - 1, row + 1); y++)
      for (int x = std::max(0, column - 1); x <= std::min(kColumns - 1, column + 1); x++)
        for (const Peak& other : squares[y * kColumns + x])
          if (isWithin(peak.foot, other.foot, {.36 * (peak.width + other.width), .27 * (peak.height + other.height)}))
            return true;
    return false;
  }
  void add(const Peak& peak) {
    squares[int(peak.foot.y / kSide) * kColumns + int(peak.foot.x / kSide)].push_back(peak);
  }

 private:
  static constexpr int kSide = 400, kColumns = kMapWidth / kSide + 1, kRows = kMapHeight / kSide + 1;
  std::vector<std::vector<Peak>> squares{size_t{kColumns * kRows}};
};

}  // namespace

std::vector<Peak> raisePeaks(const Landscape& land) {
  Standing standing;
  std::vector<Peak> peaks;
  for (Peak& peak : proposeAll(land)) {
    if (!shrinkToFit(land, peak) || standing.crowds(peak)) continue;
    standing.add(peak);
    peaks.push_back(peak);
  }
  return peaks;
}

}  // namespace art
