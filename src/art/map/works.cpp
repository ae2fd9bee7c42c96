// What men have dug and heaped up. Walls, canals and roads come in pieces that join up across the land.
#include <cmath>

#include "art/map/places.hpp"
#include "art/map/ships.hpp"
#include "art/map/sights.hpp"

namespace art::map {

namespace {

constexpr Colour kWater = rgb(0x7FA3A6);

// A line through (0, 0) that bends with the ground, its far end first.
Path course(const Sight& sight, double sway) {
  const auto halfway = [sway](P end) {
    return end * .5 + across(unit(end)) * ((chance(end.x + end.y) - .5) * 2 * sway);
  };
  const Path line{sight.from, halfway(sight.from), {0, 0}, halfway(sight.to), sight.to};
  return curve(sight.from.y > sight.to.y ? reversed(line) : line);
}

void wallPiece(Brush& b, P from, P to, double high, Colour stone, bool battlements) {
  const P up{0, -high};
  const P thick = std::abs(to.x - from.x) < std::abs(to.y - from.y) * .5 ? P{7, 0} : P{1.5, -4};
  b.fill({from + P{3, 3}, to + P{3, 3}, to + thick + P{5, 1}, from + thick + P{5, 1}}, thin(kInk, .16));
  b.wash({from + thick, to + thick, to + thick + up, from + thick + up}, mix(stone, kInk, .3));
  b.wash({from, to, to + up, from + up}, stone, .14);
  b.fill({from + up, to + up, to + thick + up, from + thick + up}, mix(stone, kShell, .45));
  b.hatch({{from, to}, {from + up, to + up}, {from + thick + up, to + thick + up}}, .9, kInk);
  if (!battlements) return;
  const P tooth = between(from, to, .55);
  b.face({from + up, tooth + up, tooth + up + P{0, -2.6}, from + up + P{0, -2.6}}, stone, .5);
}

void longWall(Mapmaker& m, const Sight& sight, bool restored) {
  constexpr int pieces = 44, betweenTowers = 15;
  const Path line = resample(course(sight, 14), pieces + 1);
  for (int i = 0; i < pieces; ++i) {
    const double wear = chance(sight.to.x + i / 2 * 5);
    if (restored) wallPiece(m.b, line[i], line[i + 1], 11, kWall, true);
    else if (wear > .08) wallPiece(m.b, line[i], line[i + 1], 4 + 5 * wear, kEarthWall, false);
    if (i % betweenTowers != betweenTowers / 2) continue;
    const Placed there(m.b.cairo, line[i]);
    if (restored) cornerTower(m, 0, 0, 20, kTile);
    else m.block({0, 0, 12, 11}, 0, 11 + 6 * wear, kEarthWall);
  }
}

void waterway(Mapmaker& m, const Sight& sight, double width) {
  const Path line = course(sight, 5);
  m.b.line(line, width + 6, thin(kEarthWall, .8), 0);
  m.b.line(line, width + 1.6, mix(kInk, kEarth, .4), 0);
  m.b.line(line, width, kWater, 0);
  m.b.line(part(line, .1, .9), width * .2, thin(kShell, .45));
  for (int i = 0; i < 4; ++i)
    smallTree(m.b, along(offset(line, i % 2 ? width + 5 : -width - 5), .12 + i * .25), 17, "willow", kMalachite, i + 3);
}

}  // namespace

void greatWall(Mapmaker& m, const Sight& sight) { longWall(m, sight, true); }
void oldGreatWall(Mapmaker& m, const Sight& sight) { longWall(m, sight, false); }

void canal(Mapmaker& m, const Sight& sight) {
  waterway(m, sight, 10);
  drawShip(m.b, {0, 0}, "merchant", kOchre, std::atan2(sight.to.y, sight.to.x) * 180 / M_PI, .42);
}

void oldCanal(Mapmaker& m, const Sight& sight) { waterway(m, sight, 4.5); }

void highway(Mapmaker& m, const Sight& sight) {
  const Path line = course(sight, 3);
  m.b.line(line, 10, thin(kEarth, .7), 0);
  m.b.line(line, 8, mix(kSand, kShell, .5), 0);
  for (double side : {-1.6, 1.6}) m.b.line(offset(line, side), .5, thin(kEarth, .7), 0);
  for (int i = 0; i < 8; ++i)
    smallTree(m.b, along(offset(line, i % 2 ? 10 : -10), .06 + i * .125), 15, "cypress", kPine, i + 1);
  m.hall({24, -24, 14, 9}, 5, 6, kGreyTile);
}

void dam(Mapmaker& m, const Sight&) {
  m.pond({{-34, -36}, {0, -44}, {34, -36}, {32, -8}, {-32, -8}});
  m.block({0, -6, 74, 6}, 0, 6, kStone);
  for (double x : {-4., 0., 4.}) m.b.line(curve({at(x, -3, 6), at(x, 2, 2), at(x * 2, 14)}), 2.2, kWater);
  m.roof({0, -6, 13, 8}, 11, 5, kGreyTile);
  smallTree(m.b, at(42, -8), 18, "willow", kMalachite, 5);
}

void rampart(Mapmaker& m, const Sight&) {
  m.ground({0, -4, 76, 8}, 5);
  m.wall({0, -4, 76, 8}, 11, kWall);
  m.gate({0, 0}, 0, 7, 8);
  for (double x : {-38., 38.}) cornerTower(m, x, -3, 17, kTile);
}

// The land before a city's gates is tilled further out as the city grows.
void fields(Mapmaker& m, const Sight& sight) {
  constexpr Colour crops[] = {rgb(0xC9BC6E), rgb(0xA3B274), rgb(0xD4B872), rgb(0x93AC7E)};
  constexpr P plots[] = {{0, 0}, {1, 0}, {0, 1}, {-1, 0}, {1, 1}, {0, -1}, {-1, 1}, {2, 0}, {1, -1}, {-1, -1}, {2, 1}};
  for (int i = 0; i < sight.level + 3; ++i) m.field({plots[i].x * 25, plots[i].y * 19, 24, 18}, crops[i * 3 % 4], 4);
  if (sight.level > 2) m.hut({-26, -16, 12, 8});
  m.tree(16, -12, .8);
}

void pastures(Mapmaker& m, const Sight& sight) {
  for (int i = 0; i <= sight.level / 2; ++i) m.yurt(i % 3 * 20 - 20, i / 3 * 22 - 8, 14, i % 2 ? kRed : kAzure);
}

void oasis(Mapmaker& m, const Sight& sight) {
  m.pond({{-22, -14}, {4, -20}, {26, -6}, {12, 14}, {-18, 10}});
  for (int i = 0; i < sight.level + 2; ++i)
    smallTree(m.b, at(-34 + i * 8, -24 + 8 * chance(i)), 22, "poplar", kMalachite, i + 1);
}

}  // namespace art::map
