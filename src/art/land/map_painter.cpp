#include "art/land/map_painter.hpp"

#include "art/land/courses.hpp"
#include "art/land/ground.hpp"

namespace art {
namespace {

Sheet wholeMap(int width) { return Sheet({}, width, width * kMapHeight / kMapWidth, double(width) / kMapWidth); }

void pale(Sheet& sheet) {
  for (int y = 0; y < sheet.height; y++)
    for (int x = 0; x < sheet.width; x++)
      sheet.blend(x, y, brightened(kMist, .2 + .92 * brightness(sheet.get(x, y))), .5);
}

}  // namespace

MapPainter::MapPainter(Geography geography, const LandUse& use)
    : landscape(std::move(geography), use), cloudBanks(gatherClouds(landscape)), letters(placeNames(landscape)) {
  for (const Peak& peak : raisePeaks(landscape)) standing.emplace_back(peak);
  for (const Plant& plant : growPlants(landscape)) standing.emplace_back(plant);
  std::ranges::stable_sort(
      standing, {}, [](const auto& either) { return std::visit([](const auto& one) { return one.foot.y; }, either); });
}

void MapPainter::paintCountry(Sheet& sheet) const {
  paintGround(sheet, landscape);
  paintCourses(sheet, landscape);
  for (const auto& either : standing) std::visit([&](const auto& one) { paint(sheet, one); }, either);
}

Picture MapPainter::tile(P corner, int side) const {
  Sheet sheet(corner, side, side, 1);
  paintCountry(sheet);
  for (const Letter& letter : letters) paint(sheet, letter);
  for (const CloudBank& bank : cloudBanks) paint(sheet, bank);
  paintTitle(sheet);
  ageSheet(sheet);
  return sheet.finished();
}

Picture MapPainter::smallMap(int width) const {
  Sheet sheet = wholeMap(width);
  paintPlainGround(sheet, landscape);
  paintPlainRivers(sheet, landscape);
  return sheet.finished();
}

Picture MapPainter::realmGround(int width) const {
  Sheet sheet = wholeMap(width);
  paintCountry(sheet);
  pale(sheet);
  paintTitle(sheet);
  ageSheet(sheet);
  return sheet.finished();
}

}  // namespace art
