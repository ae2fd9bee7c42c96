/*
 * Turns surveyed ground, roads and sites into one terrain code per cell. planLand fixes the order:
 * codes come from the ground and the roads, then fords and hubs are opened, then valleys that no
 * hub reaches are closed, and only after that do the other sites and the footpaths open cells
 * again. These steps change the same LandPlan, and later ones read what earlier ones left in its
 * matrix. flood, with a map of reached cells kept by the caller, is how closePockets and
 * layFootpaths tell what is connected.
 */
#include "builder/land/move_grid.hpp"

#include <fmt/format.h>

#include "base/lists.hpp"
#include "base/text.hpp"
#include "builder/land/roads.hpp"

namespace builder {
namespace {

constexpr int kOffshoreCells = 12;  // so far boats venture from the land
constexpr double kTooSteep = .62;
constexpr double kTorrentSteepness = .75, kTorrentMetres = 1300;  // a river above both carries no boat

// By steps from side to side.
Cells<int> distancesToLand(const Cells<Ground>& ground) {
  // -1 stands for not visited yet. Whatever isn't sea, lakes included, starts the search at 0, so
  // the first visit to a sea cell comes by the shortest way. The distance test below keeps out
  // diagonal neighbours.
  Cells<int> distances(-1);
  std::vector<MoveCell> front = filtered(allCells(), [&](MoveCell cell) { return !ground[cell].isSea; });
  for (MoveCell cell : front) distances[cell] = 0;
  for (size_t i = 0; i < front.size(); i++)
    for (MoveCell next : around(front[i])) {
      if (distances[next] >= 0 || cellsBetween(front[i], next) > 1) continue;
      distances[next] = distances[front[i]] + 1;
      front.push_back(next);
    }
  return distances;
}

// The order of the tests is the rule: sea, lake and barred ground are decided before a road is
// looked at, so a road opens none of them. It does open steep ground, and on a river it makes a
// shore. A river cell of steepness .8 with no ruling and no road is blocked at 1500 metres and
// water at 900.
char codeOf(const Ground& ground, bool hasRoad, int cellsOffshore) {
  if (ground.isSea) return cellsOffshore <= kOffshoreCells ? terrain::water : terrain::blocked;
  if (ground.isLake) return terrain::water;
  if (ground.isBarred()) return terrain::blocked;
  if (!ground.riverRank) return hasRoad || ground.steepness <= kTooSteep ? terrain::land : terrain::blocked;
  if (hasRoad) return terrain::shore;
  const bool torrent = ground.steepness >= kTorrentSteepness && ground.metres >= kTorrentMetres;
  return torrent && ground.ruling == Ground::none ? terrain::blocked : terrain::water;
}

Matrix matrixOf(const Cells<Ground>& ground, const std::vector<Route>& roads) {
  Cells<bool> hasRoad;
  for (const Route& road : roads)
    for (MoveCell cell : road) hasRoad[cell] = true;
  const Cells<int> offshore = distancesToLand(ground);
  Matrix matrix;
  for (MoveCell cell : allCells()) matrix[cell] = codeOf(ground[cell], hasRoad[cell], offshore[cell]);
  return matrix;
}

// It holds whichever way the river bends there.
void openFord(LandPlan& plan, MoveCell ford) {
  plan.matrix[ford] = terrain::shore;
  if (!plan.ground[ford].riverRank) return;
  for (MoveCell cell : around(ford))
    if (cellsBetween(ford, cell) == 1 && plan.matrix[cell] == terrain::water) plan.matrix[cell] = terrain::shore;
}

// A strand leads from the place to the nearest water.
void openHarbour(Matrix& matrix, MoveCell place) {
  constexpr int kFarthestWater = 6;
  matrix[place] = terrain::shore;
  const auto waters =
      filtered(around(place, kFarthestWater), [&](MoveCell cell) { return matrix[cell] == terrain::water; });
  if (waters.empty()) return;
  const MoveCell water = std::ranges::min(waters, {}, [&](MoveCell cell) { return stepsBetween(place, cell); });
  // One step at a time, diagonally while both coordinates differ. From 0,0 to water at 3,1 it
  // turns 1,1 and 2,1 into shore and stops beside the water, which stays water.
  while (stepsBetween(place, water) > 1) {
    place = {place.x + std::clamp(water.x - place.x, -1, 1), place.y + std::clamp(water.y - place.y, -1, 1)};
    matrix[place] = terrain::shore;
  }
}

void openSite(Matrix& matrix, const Site& site) {
  char& code = matrix[site.cell];
  if (site.hasBoats()) openHarbour(matrix, site.cell);
  else if (code == terrain::blocked) code = terrain::land;
  else if (code == terrain::water) code = site.hasRoads() ? terrain::shore : terrain::land;
}

// Every site gets firm ground below. Where there is only water around it, that would be an island of its own.
void checkNoneIsAtSea(const Cells<Ground>& ground, const std::vector<Site>& sites) {
  const auto isWater = [&](MoveCell cell) { return ground[cell].isSea || ground[cell].isLake; };
  std::vector<std::string> faults;
  for (const Site& site : sites)
    if (std::ranges::all_of(around(site.cell), isWater))
      faults.push_back(fmt::format("{}: {},{} lies in open water", site.where, site.cell.x, site.cell.y));
  if (!faults.empty()) throw std::runtime_error(join(faults, "\n"));
}

// Valleys that no road leads to count as mountains; islands stay.
void closePockets(LandPlan& plan, const std::vector<Site>& hubs) {
  Cells<bool> reached;
  for (const Site& hub : hubs) flood(plan.matrix, hub.cell, reached);
  const auto isBySea = [&](MoveCell middle) {
    return std::ranges::any_of(around(middle), [&](MoveCell cell) { return plan.ground[cell].isSea; });
  };
  for (MoveCell start : allCells()) {
    if (plan.matrix[start] != terrain::land) continue;
    const std::vector<MoveCell> pocket = flood(plan.matrix, start, reached);
    if (std::ranges::any_of(pocket, isBySea)) continue;
    for (MoveCell cell : pocket) plan.matrix[cell] = terrain::blocked;
  }
}

// Whether the cells form one group, diagonal contact included. The list must not be empty.
bool areJoined(const std::vector<MoveCell>& cells) {
  std::vector<MoveCell> joined{cells.front()};
  for (size_t i = 0; i < joined.size(); i++)
    for (MoveCell other : cells)
      if (stepsBetween(joined[i], other) == 1) addOnce(joined, other);
  return joined.size() == cells.size();
}

// The reached cells beside one: the dry ones, if there are any.
std::vector<MoveCell> exitsOf(const Matrix& matrix, MoveCell middle, const Cells<bool>& reached) {
  const auto all = filtered(around(middle), [&](MoveCell cell) { return reached[cell]; });
  const auto dry = filtered(all, [&](MoveCell cell) { return matrix[cell] != terrain::water; });
  return dry.empty() ? all : dry;
}

// From a reached cell through closed ground to the town; empty when it lies too deep in the mountains.
Route footpathTo(const Matrix& matrix, MoveCell town, const Cells<bool>& reached) {
  constexpr size_t kMostCellsSearched = 400;
  // Breadth first from the town. cameFrom runs parallel to searched and holds the index of the
  // cell before; the town is 0, where the walk back ends. With cameFrom {0, 0, 1} an exit found at
  // index 2 gives the path exit, 2, 1, town.
  std::vector<MoveCell> searched{town};
  std::vector<size_t> cameFrom{0};
  for (size_t i = 0; i < searched.size(); i++) {
    const std::vector<MoveCell> exits = exitsOf(matrix, searched[i], reached);
    // Exits in separate groups would join two sides through the mountains, so such a cell is
    // neither used nor searched beyond.
    if (!exits.empty() && areJoined(exits)) {
      Route path{exits.front(), searched[i]};
      for (size_t back = i; back != 0; back = cameFrom[back]) path.push_back(searched[cameFrom[back]]);
      return path;
    }
    if (!exits.empty() || searched.size() >= kMostCellsSearched) continue;
    for (MoveCell next : around(searched[i]))
      if (matrix[next] == terrain::blocked && addOnce(searched, next)) cameFrom.push_back(i);
  }
  return {};
}

void layFootpaths(LandPlan& plan, const std::vector<Site>& sites) {
  Matrix& matrix = plan.matrix;
  Cells<bool> reached;
  flood(matrix, sites.front().cell, reached);
  for (const Site& site : sites) {
    if (reached[site.cell]) continue;
    const Route path = footpathTo(matrix, site.cell, reached);
    if (path.empty()) continue;
    for (MoveCell cell : path)
      if (matrix[cell] == terrain::blocked) matrix[cell] = terrain::land;
    // A path that starts on water needs a landing: its first cell after the water becomes shore,
    // and the water cell is left out of the footpath.
    const bool beginsAtLanding = matrix[path[0]] == terrain::water;
    if (beginsAtLanding) matrix[path[1]] = terrain::shore;
    // Later towns can then branch off from this path.
    flood(matrix, site.cell, reached);
    plan.footpaths.emplace_back(path.begin() + beginsAtLanding, path.end());
  }
}

}  // namespace

LandPlan planLand(const art::Geography& geography, const Ways& ways, const std::vector<Site>& sites) {
  LandPlan plan{.ground = survey(geography, ways), .roads = ways.roads};
  checkNoneIsAtSea(plan.ground, sites);
  for (const Route& road : layRoads(plan.ground, sites)) plan.roads.push_back(road);
  plan.matrix = matrixOf(plan.ground, plan.roads);
  for (MoveCell ford : ways.fords) openFord(plan, ford);

  const std::vector<Site> hubs = filtered(sites, [](const Site& site) { return site.hasRoads(); });
  for (const Site& hub : hubs) openSite(plan.matrix, hub);
  // Hubs must be open by now, since this floods from them. The other sites have to wait: a town
  // opened earlier would be closed again with its valley.
  closePockets(plan, hubs);
  for (const Site& site : sites) openSite(plan.matrix, site);
  layFootpaths(plan, sites);
  // Last, so that a pond is water whatever was opened there before.
  for (MoveCell pond : ways.ponds) plan.matrix[pond] = terrain::water;
  return plan;
}

// A start that is reached already gives an empty list, which closePockets relies on to leave the
// hubs' ground alone. Cells are marked when added, so none is added twice.
std::vector<MoveCell> flood(const Matrix& matrix, MoveCell start, Cells<bool>& reached) {
  if (reached[start]) return {};
  std::vector<MoveCell> cells{start};
  reached[start] = true;
  for (size_t i = 0; i < cells.size(); i++)
    for (MoveCell next : around(cells[i])) {
      if (reached[next] || !terrain::canStep(matrix[cells[i]], matrix[next])) continue;
      reached[next] = true;
      cells.push_back(next);
    }
  return cells;
}

}  // namespace builder
