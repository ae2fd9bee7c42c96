/*
 * Turns the land's text lines, the height picture and the places into the structures that the move
 * grid and the painting are made from. A line goes to a small parser by its first word, and an
 * unknown word stops the reading. readGeography and readWays share the land folder between them;
 * readSites gathers where places, outworks and planned places stand. landKey sums up the same
 * sources again, so whatever is newly read here has to enter the key too.
 */
#include "builder/land/land_sources.hpp"

#include <fmt/format.h>

#include "art/brush/picture.hpp"
#include "base/text.hpp"
#include "builder/sources/place_lines.hpp"

namespace builder {
namespace {

using art::P;
using art::Path;

Path projected(Path degrees) {
  for (P& point : degrees) point = art::projected(point);
  return degrees;
}

// Five minutes of arc a dot, from 64 degrees east and 54 north; red * 256 + green is the height in metres + 12000.
void readHeights(art::Geography& geography, const fs::path& file) {
  constexpr double kDegreesADot = 1. / 12;
  constexpr int kSeaLevel = 12000;
  art::Picture picture;
  picture.surface = cairo_image_surface_create_from_png(file.c_str());
  if (cairo_surface_status(picture.surface)) throw std::runtime_error(file.string() + " cannot be read");
  // The first dot has its centre on 64 east, 54 north, so the field's corner lies half a dot
  // further west and north.
  geography.metresCorner = {64 - kDegreesADot / 2, 54 + kDegreesADot / 2};
  geography.metres = art::Field(picture.width(), picture.height(), kDegreesADot);
  const auto* dot = reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(picture.surface));
  // Dropping the low 8 bits, blue, leaves red and green: red 47 and green 68 make 12100, or 100
  // metres. One pointer runs through the rows, as Cairo's 32-bit rows have no padding.
  for (float& metres : geography.metres.values) metres = float(int(*dot++ >> 8 & 0xFFFF) - kSeaLevel);
}

// The sum of a name's code points: every river has bends of its own.
double seedOf(const std::string& name) {
  double sum = 0;
  for (const std::string& character : characters(name)) {
    // The first UTF-8 byte sheds its length bits and later ones add six bits each. For "é", bytes
    // C3 A9, 0xC3 & 0x1F leaves 3, and 3 << 6 | 0x29 is 0xE9, or 233.
    int code = character.size() == 1 ? character[0] : character[0] & (0x7F >> character.size());
    for (char byte : character.substr(1)) code = code << 6 | (byte & 0x3F);
    sum += code;
  }
  return sum;
}

art::River riverOf(Line line) {
  line.allow({"rank", "silt", "unnamed", "bends"});
  const double rank = line.numberAt("rank");
  if (rank < 1 || rank > 4) line.fail("a river's rank is 1 to 4");
  // "bends" replaces the seed taken from the name, so a river can be renamed and keep its seed.
  const Path course = art::meandering(line.pairsFrom(2), int(rank), line.numberAt("bends", seedOf(line[1])));
  return {line[1], int(rank), line.has("silt"), !line.has("unnamed"), course};
}

art::Range rangeOf(Line line) {
  constexpr double kPointsADegree = 450;
  line.allow({"width", "height", "unnamed"});
  return {line[1], line.numberAt("width") * kPointsADegree, line.numberAt("height"), !line.has("unnamed"),
          projected(art::rounded(line.pairsFrom(2), 2))};
}

Path ovalOf(Line line) {
  line.allow({"turn"});
  return art::unevenOval(line.pairOf(line[2]), line.pairOf(line[3]), line.numberAt("turn", 0));
}

// The first point is repeated before the rounding, so that rounded() gets a closed outline. The
// line needs at least one pair.
Path formerSeaOf(const Line& line) {
  Path ring = line.pairsFrom(2);
  ring.push_back(ring.front());
  return projected(art::rounded(ring, 2));
}

art::Expanse expanseOf(Line line) {
  line.allow({"size", "gap", "downwards"});
  const P direction = line.has("downwards") ? P{0, 1} : P{1, 0};
  return {line[1], line[0] == "ocean", art::projected(line.pairOf(line[2])), direction * line.numberAt("gap"),
          line.numberAt("size")};
}

// A coast has no name, so its points begin at word 1 and not at word 2.
void add(art::Geography& geography, const Line& line) {
  const std::string& what = line[0];
  if (what == "coast") geography.coasts.push_back(projected(line.pairsFrom(1)));
  else if (what == "sea") geography.formerSeas.push_back(formerSeaOf(line));
  else if (what == "island") geography.islands.push_back(ovalOf(line));
  else if (what == "lake") geography.lakes.push_back(ovalOf(line));
  else if (what == "marsh") geography.marshes.push_back(ovalOf(line));
  else if (what == "river") geography.rivers.push_back(riverOf(line));
  else if (what == "range") geography.ranges.push_back(rangeOf(line));
  else if (what == "rain") geography.rain.push_back({line.pairOf(line[1]), line.number(2)});
  else if (what == "ocean" || what == "desert") geography.expanses.push_back(expanseOf(line));
  else line.fail("the land has no \"" + what + "\"");
}

// The words from 2 on are the corners of the road, and the cells between them are rounded from
// points on the straight line. From 0,0 to 4,2 in four steps: 1,0 then 2,1 then 3,2 then 4,2, as
// halves go to the even number. Two equal corners add nothing.
Route roadOf(const Line& line) {
  Route road{line.cellOf(line[2])};
  for (size_t i = 3; i < line.words.size(); i++) {
    const MoveCell from = road.back(), to = line.cellOf(line[i]);
    const double steps = stepsBetween(from, to);
    for (int step = 1; step <= steps; step++)
      road.push_back({int(std::nearbyint(from.x + (to.x - from.x) * step / steps)),
                      int(std::nearbyint(from.y + (to.y - from.y) * step / steps))});
  }
  return road;
}

// The written kind goes before the seat: a seat that is a port stays a port. Only a kind outside
// the table leaves the choice to isSeat().
Site::Kind siteKindOf(const PlaceLine& place) {
  static const std::map<std::string, Site::Kind> kinds = {
      {"pass", Site::pass}, {"port", Site::port},    {"harbour", Site::harbour}, {"greatTown", Site::town},
      {"town", Site::town}, {"village", Site::town}, {"estate", Site::town}};
  return kinds.contains(place.kind) ? kinds.at(place.kind) : place.isSeat() ? Site::city : Site::other;
}

}  // namespace

art::Geography readGeography(const Content& content) {
  art::Geography geography;
  readHeights(geography, content.folder / "land/heights.png");
  for (const std::string& file : content.files("land", ".txt"))
    if (file != "land/ways.txt")
      for (const Line& line : content.lines(file)) add(geography, line);
  return geography;
}

Ways readWays(const Content& content) {
  Ways ways;
  for (Line& line : content.lines("land/ways.txt")) {
    line.allow({"width"});
    const std::string& what = line[0];
    if (what == "ridge") ways.barriers.push_back({line.pairsFrom(2), line.numberAt("width", 0)});
    else if (what == "rapids") ways.barriers.push_back({line.pairsFrom(2), line.numberAt("width"), true});
    else if (what == "vale") ways.vales.push_back({line.pairOf(line[2]), line.pairOf(line[3])});
    else if (what == "way") ways.roads.push_back(roadOf(line));
    else if (what == "ford") ways.fords.push_back(line.cellOf(line[2]));
    else if (what == "pond") ways.ponds.push_back(line.cellOf(line[2]));
    else line.fail("the land has no \"" + what + "\"");
  }
  return ways;
}

// The order matters: layFootpaths floods from the first site, so the first place read must be one
// that armies can set out from. An outwork follows its place and has the kind other.
std::vector<Site> readSites(const Content& content) {
  std::vector<Site> sites;
  for (const PlaceLine& place : readPlaceLines(content)) {
    sites.push_back({place.cell, siteKindOf(place), place.inherited("culture") == "C2", place.line.place});
    for (const std::string& outwork : kOutworks)
      if (place.line.has(outwork))
        sites.push_back({.cell = place.line.cellOf(place.line.text(outwork)), .where = place.line.place});
  }
  for (const PlannedPlace& planned : readPlannedPlaces(content))
    sites.push_back({.cell = planned.cell, .where = planned.where});
  return sites;
}

// A site enters with its cell, kind and pasture flag. Its `where` stays out, so a place that only
// moves to another line number leaves the key alone.
Key landKey(const Content& content) {
  std::string sites;
  for (const Site& site : readSites(content))
    sites += fmt::format("{} {} {};", indexOf(site.cell), int(site.kind), site.isPasture);
  Key key = Key().text(sites).file(content.folder / "land/heights.png");
  for (const std::string& file : content.files("land", ".txt")) key = key.text(content.text(file));
  for (const char* code : {"src/art/land/field", "src/art/land/geography", "src/art/land/terrain",
                           "tools/builder/land/cells", "tools/builder/land/land_sources", "tools/builder/land/survey",
                           "tools/builder/land/roads", "tools/builder/land/move_grid"})
    key = key.code(code);
  return key;
}

}  // namespace builder
