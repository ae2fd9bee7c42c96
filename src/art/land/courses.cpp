#include "art/land/courses.hpp"

namespace art {
namespace {

constexpr double kWidestCourse = 60;
constexpr Colour kClearWater = rgb(0x789C9C), kSiltWater = rgb(0xD6B06B);

// All rivers get one coat before any gets the next: so confluences close by themselves.
struct Coat {
  Colour clear, silt;
  double share, extra;  // of the river's width, and beyond it
  double leastWidth;
};
constexpr Coat kCoats[] = {
    {rgb(0x454033), rgb(0x454033), 1, 3.2, 0},
    {kClearWater, kSiltWater, 1, 0, 0},
    {rgb(0x96B3AB), rgb(0xE3C485), .45, 0, 13},
};

void paintCoat(Brush& brush, const Sheet& sheet, const River& river, const Coat& coat) {
  for (size_t i = 1; i < river.course.size(); i++) {
    if (!sheet.shows(river.course[i], 2 * kWidestCourse)) continue;
    const double grown = .15 + .85 * ramp(0, 24, double(i));  // from a thread at the source
    const double swell = .9 + .22 * noise(double(i) * .13, 0, unsigned(river.course.size()));
    const double width = river.widthAt(i - 1) * grown * swell;
    if (width < coat.leastWidth) continue;
    drawEvenly(brush, {river.course[i - 1], river.course[i]},
               width * coat.share + coat.extra * grown * (.75 + .25 * sheet.dot), river.silt ? coat.silt : coat.clear);
  }
}

void paintRock(Brush& brush, P at, P flow, double size) {
  for (double side : {-1, 0, 1}) {
    const P off = across(flow) * (side * size * .9);
    const double wake = size * (2.6 - std::abs(side) * .7);
    drawEvenly(brush,
               curve({at + off - flow * (size * .6), at + off * 1.45 + flow * (wake * .3), at + off + flow * wake}), 2,
               rgb(0xF7F2DE, .9));
  }
  Path rock = curve({{-1, .35}, {-.65, -.6}, {-.1, -.95}, {.5, -.65}, {1, .35}}, false, 4);
  for (P& point : rock) point = at + point * size;
  brush.face(rock, rgb(0x5C6B61), 1.4);
}

// Rocks and white water where no boat passes.
void paintRapids(Brush& brush, const Sheet& sheet, const River& river, const Rapids& rapids) {
  for (size_t i = 2; i + 2 < river.course.size(); i += 2) {
    const P point = river.course[i];
    if (!sheet.shows(point, 2 * kWidestCourse) || distanceToLine(point, rapids.line) > rapids.halfWidth) continue;
    Dice dice = diceOf(int(i), river.rank, 3);
    const P flow = unit(river.course[i + 2] - river.course[i - 2]);
    const P aside = across(flow) * (river.widthAt(i) * dice.in(-.43, .43));
    paintRock(brush, point + aside, flow, 5 + 9 * std::pow(dice(), 2));
  }
}

void paintRoads(Brush& brush, const Sheet& sheet, const std::vector<Path>& roads, double weight) {
  const double dashes[] = {(11 + 1.2 * sheet.dot) * weight * weight, 6 + .8 * sheet.dot};
  for (const Path& road : roads) {
    if (std::ranges::none_of(road, [&](P point) { return sheet.shows(point, kWidestCourse); })) continue;
    drawEvenly(brush, road, (6.5 + .5 * sheet.dot) * weight, rgb(0xEDDBA8, .5));
    cairo_set_dash(brush.cairo, dashes, 2, 0);
    drawEvenly(brush, road, (2.3 + .45 * sheet.dot) * weight, rgb(0x784F2B, .72));
    cairo_set_dash(brush.cairo, nullptr, 0, 0);
  }
}

// The layer fades out over sea and lake, where a river loses its banks.
void layOnLand(Sheet& sheet, const Picture& layer, const Landscape& land) {
  const auto* dots = reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(layer.surface));
  for (int y = 0; y < sheet.height; y++)
    for (int x = 0; x < sheet.width; x++) {
      const std::uint32_t dot = dots[y * sheet.width + x];
      if (dot == 0) continue;
      const double alpha = (dot >> 24) / 255.;
      const P point = sheet.pointOf(x, y);
      const double ashore = ramp(-14, 12, land.inland.at(point)) * ramp(16, -8, land.inLake.at(point));
      sheet.blend(x, y, brightened(rgb(dot), 1 / alpha), alpha * ashore * .93);
    }
}

}  // namespace

void paintCourses(Sheet& sheet, const Landscape& land) {
  const Picture layer(sheet.width, sheet.height);
  sheet.drawOn(layer, [&](Brush& brush) {
    for (const Coat& coat : kCoats)
      for (const River& river : land.geography.rivers) paintCoat(brush, sheet, river, coat);
    for (const River& river : land.geography.rivers)
      if (river.carriesBoats())
        for (const Rapids& rapids : land.rapids) paintRapids(brush, sheet, river, rapids);
    paintRoads(brush, sheet, land.footpaths, .65);
    paintRoads(brush, sheet, land.roads, 1);
  });
  layOnLand(sheet, layer, land);
}

void paintPlainRivers(Sheet& sheet, const Landscape& land) {
  constexpr double kDotsByRank[] = {3, 1.9, .9};
  const Picture layer(sheet.width, sheet.height);
  sheet.drawOn(layer, [&](Brush& brush) {
    for (const River& river : land.geography.rivers)
      if (river.rank <= int(std::size(kDotsByRank)))
        drawEvenly(brush, river.course, kDotsByRank[river.rank - 1] * sheet.dot,
                   brightened(river.silt ? kSiltWater : kClearWater, .86));
  });
  layOnLand(sheet, layer, land);
}

}  // namespace art
