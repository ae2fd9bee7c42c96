/*
 * Plans the jobs that paint the map: the tiles, the small map, the realm map and its districts.
 * The pictures are painted when the jobs run; the jobs hold copies of one shared painter, which
 * painterOf makes from the geography, the move grid and the sites. The JPEGs go through jpegJob
 * with the same key, so they become stale together. The districts add their numbers to that key
 * and come with a list of seat ids, whose order is the numbering of the districts.
 */
#include "builder/land/map_pictures.hpp"

#include <fmt/format.h>

#include "art/land/map_painter.hpp"
#include "art/realm/districts.hpp"
#include "art/realm/realm_map.hpp"
#include "base/lists.hpp"
#include "builder/land/jpeg.hpp"
#include "builder/land/move_grid.hpp"
#include "builder/land/roads.hpp"
#include "builder/sources/place_lines.hpp"

namespace builder {
namespace {

constexpr int kQuality = 86, kSmallMapWidth = 960;

using Painter = Shared<art::MapPainter>;

std::vector<art::Path> linesOf(const std::vector<Route>& routes) {
  std::vector<art::Path> lines;
  for (const Route& route : withoutRepeats(routes)) {
    art::Path& line = lines.emplace_back();
    for (MoveCell cell : route) line.push_back(cornerOf(cell));
  }
  return lines;
}

art::Settlement::Kind settlementKindOf(Site::Kind kind) {
  switch (kind) {
    case Site::city:
    case Site::port: return art::Settlement::city;
    case Site::pass: return art::Settlement::pass;
    case Site::town: return art::Settlement::town;
    default: return art::Settlement::site;
  }
}

art::LandUse landUseOf(const LandPlan& plan, const Ways& ways, const std::vector<Site>& sites) {
  art::LandUse use{.roads = linesOf(plan.roads),
                   .footpaths = linesOf(plan.footpaths),
                   .closed = art::Field(kCellSide),
                   .walls = art::Field(kCellSide)};
  for (const Site& site : sites)
    use.settlements.push_back({cornerOf(site.cell), settlementKindOf(site.kind), site.isPasture});
  for (MoveCell pond : ways.ponds) use.ponds.push_back(cornerOf(pond));
  // Barriers are in cells and the painting is in points, so line and half width are both
  // multiplied by the side of a cell. Ridges are left out here and show as walls below.
  for (const Ways::Barrier& barrier : ways.barriers) {
    if (!barrier.isRapids) continue;
    art::Rapids& rapids = use.rapids.emplace_back(art::Rapids{barrier.points, barrier.halfWidth * kCellSide});
    for (art::P& point : rapids.line) point = point * kCellSide;
  }
  // Read from the finished matrix, so a ridge cell that a place or a footpath has opened is
  // neither closed nor a wall.
  for (MoveCell cell : allCells()) {
    if (plan.matrix[cell] != terrain::blocked) continue;
    use.closed(cell.x, cell.y) = 1;
    use.walls(cell.x, cell.y) = plan.ground[cell].ruling == Ground::ridge;
  }
  return use;
}

// The map screen sets these on the painting, which leaves room for them. Walls, canals and post roads run over it.
art::Path sightsOf(const Content& content) {
  art::Path sights;
  for (const Value& view : content.jsonLines("reference/view.jsonl")) {
    const art::P point{view["PositionX"].number(), view["PositionY"].number()};
    // This test comes before the filter, so views that aren't kept must lie on the map as well.
    if (!isOnMap(cellUnder(point.x, point.y))) view.fail("it lies beyond the map");
    if (!view["Click"]["engineering"].isGiven() && !view["Click"]["city_station2"].isGiven()) sights.push_back(point);
  }
  return sights;
}

art::MapPainter painterOf(const Content& content) {
  const art::Geography geography = readGeography(content);
  const Ways ways = readWays(content);
  const std::vector<Site> sites = readSites(content);
  art::LandUse use = landUseOf(planLand(geography, ways, sites), ways, sites);
  // Added after planLand, so the sights get room in the painting but don't change the move grid.
  for (art::P sight : sightsOf(content)) use.settlements.push_back({sight, art::Settlement::site});
  return {geography, use};
}

// Only the sights that sightsOf keeps enter the key. Anything else the painter comes to depend on
// must be added here, or a change in it leaves the key as it was.
Key paintingKey(const Content& content) {
  Key key = landKey(content).file(content.folder / "fonts/MaShanZheng.ttf");
  for (art::P sight : sightsOf(content)) key = key.number(sight.x).number(sight.y);
  for (const char* code : {"src/art/land/", "src/art/brush/", "src/art/nature/small_trees", "src/art/nature/sky",
                           "tools/builder/land/map_pictures", "tools/builder/land/jpeg"})
    key = key.code(code);
  return key;
}

Job jpegJob(const std::string& path, const Key& key, double seconds, std::function<art::Picture()> paint) {
  return {path, key, [=](const fs::path& folder) { writeBytes(folder / path, encodeJpeg(paint(), kQuality)); },
          seconds};
}

// A town lies in the district of the nearest seat of its own area, so that the borders of the areas are kept.
std::vector<art::DistrictSeed> seedsOf(const std::vector<PlaceLine>& places, const std::vector<PlaceLine>& seats) {
  std::vector<art::DistrictSeed> seeds;
  for (const PlaceLine& place : places) {
    // Pairs compare the flag first, and false is less than true: a seat of the same area 40 cells
    // away beats a foreign one at 3. Foreign seats count only when the area has none.
    const auto nearest = std::ranges::min_element(seats, {}, [&](const PlaceLine& seat) {
      return std::pair(seat.areaId() != place.areaId(), cellsBetween(seat.cell, place.cell));
    });
    // Numbered from 1 in the order of the seats, which is also the order of the ids written in
    // planDistricts.
    seeds.push_back({cornerOf(place.cell), int(nearest - seats.begin()) + 1});
  }
  return seeds;
}

// The path comes by value because replace_extension changes it in place, first to .txt and then to
// .png.
void planDistricts(Step& step, const Content& content, fs::path realmMap, const Key& key, const Painter& painter) {
  const std::vector<PlaceLine> places = readPlaceLines(content);
  const std::vector<PlaceLine> seats = filtered(places, [](const PlaceLine& place) { return place.isSeat(); });
  std::string ids, numbers;
  for (const PlaceLine& seat : seats) ids += seat.id + "\n";
  step.write(realmMap.replace_extension(".txt"), ids);

  const std::vector<art::DistrictSeed> seeds = seedsOf(places, seats);
  // The painting key holds where the places stand but not which district they fall to, so the
  // numbers are added for changes of area alone.
  for (const art::DistrictSeed& seed : seeds) numbers += fmt::format("{} ", seed.district);
  const std::string path = realmMap.replace_extension(".png");
  const auto draw = [=](const fs::path& folder) {
    fs::create_directories((folder / path).parent_path());
    if (cairo_surface_write_to_png(art::drawDistricts(painter->landscape, seeds).surface, (folder / path).c_str()))
      throw std::runtime_error(path + " cannot be written");
  };
  step.add({path, key.text(numbers).code("src/art/realm/districts"), draw, 2});
}

}  // namespace

void planMapPictures(Step& step) {
  const Content content{step.content("")};
  const Key key = paintingKey(content);
  const Painter painter([content] { return painterOf(content); });
  for (int tile = 0; tile < kTileColumns * kTileRows; tile++) {
    // Tiles run row by row: number kTileColumns is the first of the second row, with its corner at
    // {0, kTileSide}.
    const art::P corner = art::P{1. * (tile % kTileColumns), 1. * (tile / kTileColumns)} * kTileSide;
    step.add(jpegJob(tilePath(tile), key, .2, [=] { return painter->tile(corner, kTileSide); }));
  }

  const Value config = content.jsonLines("scenario/config.jsonl").at(0);
  const std::string realmMap = config.at("InfluenceMap").text();
  step.add(jpegJob(config.at("ThumbMapPath").text(), key, .2, [=] { return painter->smallMap(kSmallMapWidth); }));
  // Counted as the longest job of all: it is begun early, and the painter is ready when the tiles' turn comes.
  step.add(
      jpegJob(realmMap, key, 60, [=] { return painter->realmGround(art::kMapWidth / art::RealmMap::kPointsADot); }));
  planDistricts(step, content, realmMap, key, painter);
}

}  // namespace builder
