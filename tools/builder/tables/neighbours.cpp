/*
 * Gives each place its list of neighbours, partly from the names in the lines and partly by
 * distance. Names are first turned into IDs and made mutual; then each row is joined with its
 * nearest towns or seats, according to its look. The spots are taken from all rows before the
 * first is edited, and spot i belongs to row i throughout.
 */
#include "builder/tables/neighbours.hpp"

#include "base/lists.hpp"
#include "base/text.hpp"
#include "builder/land/cells.hpp"
#include "store/looks.hpp"

namespace builder {
namespace {

using Ids = std::vector<std::string>;

struct Spot {
  std::string id, holder, area;
  MoveCell cell;
  Id look;
  bool is(Look group) const { return isMatchCityLook(look, group); }
};

// The IDs of at most `count` places that pass the test, the nearest first.
template <class Test>
Ids nearest(const std::vector<Spot>& all, const Spot& from, size_t count, double points, Test fits) {
  // The distance is in points, not cells, and has to be below the limit. Pairs sort by distance
  // and then by ID, which settles ties. The place itself is a candidate at distance 0, so the test
  // has to turn it away.
  std::vector<std::pair<double, std::string>> found;
  for (const Spot& other : all)
    if (const double away = cellsBetween(from.cell, other.cell) * kCellSide; away < points && fits(other))
      found.emplace_back(away, other.id);
  std::ranges::sort(found);
  Ids ids;
  for (size_t i = 0; i < std::min(count, found.size()); i++) ids.push_back(found[i].second);
  return ids;
}

std::map<std::string, Ids> namedNeighbours(const std::vector<PlaceLine>& places,
                                           const std::vector<PlannedPlace>& planned) {
  std::map<std::string, std::string> idByName;
  // Planned places go in first, so that a seat of the same name replaces them.
  for (const PlannedPlace& place : planned) idByName[place.name] = place.id;
  for (const PlaceLine& place : places)
    if (place.isSeat()) idByName[place.name] = place.id;
  std::map<std::string, Ids> neighbours;
  for (const PlaceLine& place : places)
    for (const std::string& name : split(place.line.text("near"))) {
      // Asked before the lookup, which would quietly add an unknown name with an empty ID.
      if (!idByName.contains(name)) place.line.fail("no city, pass or port is called " + name);
      neighbours[place.id].push_back(idByName[name]);
    }
  // Makes each link hold both ways: if C9 names C10, C10 gets C9. It walks a copy, because the
  // list that grows may be the one being walked.
  for (const PlaceLine& place : places)
    for (const std::string& other : Ids(neighbours[place.id])) addOnce(neighbours[other], place.id);
  return neighbours;
}

}  // namespace

void linkNeighbours(Rows& rows, const std::vector<PlaceLine>& places, const std::vector<PlannedPlace>& planned) {
  constexpr size_t kHelpingTowns = 4, kSeatsOfATown = 2;
  constexpr double kFarthestHelper = 700, kFarthestSeat = 1400;
  constexpr double kFarthestBehindAPass = 650;  // a pass with no city so near stands on its own
  std::vector<Spot> spots;
  for (const Value& row : rows)
    spots.push_back(
        {row["ID"].text(), row["InfluenceID"].text(), row["AreaID"].text(), cellOf(row), Id(row["LookID"].text())});
  std::map<std::string, Ids> named = namedNeighbours(places, planned);

  for (size_t i = 0; i < rows.size(); i++) {
    const Spot& here = spots[i];
    const auto isHelper = [&](const Spot& other) {
      return other.area == here.area && other.holder == here.holder && other.is(Look::townOrVillage);
    };
    const auto isSeat = [](const Spot& other) { return other.is(Look::mainCity); };
    const auto isOwnCity = [&](const Spot& other) { return other.holder == here.holder && other.is(Look::city); };
    // A seat keeps its named neighbours and gets towns behind them. A town's list is replaced:
    // with seats at 300, 900 and 1000 points it takes the first two. A landmark keeps what the
    // names gave it.
    Ids& near = named[here.id];
    if (isSeat(here))
      std::ranges::copy(nearest(spots, here, kHelpingTowns, kFarthestHelper, isHelper), back_inserter(near));
    else if (!here.is(Look::landmark)) near = nearest(spots, here, kSeatsOfATown, kFarthestSeat, isSeat);
    rows[i].edit("NearCity") = join(near, ",");
    // Runs once or not at all: with no city of its own holder within 650 points, the pass gets no
    // pass_main.
    if (here.is(Look::pass))
      for (const std::string& city : nearest(spots, here, 1, kFarthestBehindAPass, isOwnCity))
        rows[i].edit("DefaultLeaderIcon").edit("pass_main") = city;
  }
}

}  // namespace builder
