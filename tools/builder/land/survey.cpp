/*
 * Tells for each move cell whether it is sea or lake, how high and steep it lies, which rank of
 * river runs there and what rules it. survey works from nature to the hand-written ways: terrain
 * means first, then rivers, then barriers and vales, which need the river ranks, then roads, and
 * fords over them all.
 */
#include "builder/land/survey.hpp"

#include "art/land/terrain.hpp"

namespace builder {
namespace {

using art::P;

double meanAround(const art::Field& field, MoveCell cell) {
  // The square is centred on the cell's corner point: with side 4, cell 3 takes dots 10 to 13. At
  // the map's edge the first dots are counted again in place of those below 0. The side has to be
  // even for the halves to add up to it.
  const int side = int(kCellSide / field.step);
  double sum = 0;
  for (int y = cell.y * side - side / 2; y < cell.y * side + side / 2; y++)
    for (int x = cell.x * side - side / 2; x < cell.x * side + side / 2; x++)
      sum += field(std::max(0, x), std::max(0, y));
  return sum / (side * side);
}

Ground naturalGround(const art::Terrain& terrain, MoveCell cell) {
  constexpr double kSteppeBegins = 41.5;  // degrees north: beyond it rough country is open country
  Ground ground{.isSea = meanAround(terrain.land, cell) < .495,
                .isLake = meanAround(terrain.lakes, cell) > .505,
                .metres = meanAround(terrain.height, cell)};
  const bool steppe = art::degreesAt(cornerOf(cell) + P{0, kCellSide / 2.}).y > kSteppeBegins;
  const double roughness = meanAround(terrain.roughness, cell) * (steppe ? .45 : 1);
  // Roughness 950 adds .4, but on the steppe it counts as 427.5 and adds about .05; 5000 metres
  // add .2.
  ground.steepness =
      std::min(1.3, meanAround(terrain.ridges, cell) * .9 + std::clamp((roughness - 350) / 1500, 0., .8) +
                        std::clamp((ground.metres - 4200) / 4000, 0., .4));
  return ground;
}

// Its cells touch by their sides, or armies would slip across between two corners.
void markRiver(Cells<Ground>& cells, const art::River& river) {
  MoveCell last{-1, -1};
  for (P point : river.course) {
    const MoveCell cell = cellUnder(point.x + kCellSide / 2., point.y + kCellSide / 2.);
    if (isOnMap(cell)) cells[cell].riverRank = river.rank;
    // From 4,7 to 5,8 this adds 4,8; on a straight move it names a cell that is marked anyway.
    if (isOnMap(cell) && isOnMap(last)) cells[{last.x, cell.y}].riverRank = river.rank;
    last = cell;
  }
}

bool isInRing(P point, const art::Path& ring) {
  bool inside = false;
  P from = ring.back();
  for (P to : ring) {
    // A level edge never counts as a crossing, which keeps the division below from being by zero.
    // Starting from the last point closes the ring.
    const bool crossesRow = (from.y > point.y) != (to.y > point.y);
    if (crossesRow && point.x < (to.x - from.x) * (point.y - from.y) / (to.y - from.y) + from.x) inside = !inside;
    from = to;
  }
  return inside;
}

void applyBarriersAndVales(Ground& ground, P cell, const Ways& ways) {
  constexpr double kValeSteepness = .3;
  for (const Ways::Barrier& barrier : ways.barriers) {
    const bool within = barrier.halfWidth > 0 ? art::distanceToLine(cell, barrier.points) <= barrier.halfWidth
                                              : isInRing(cell, barrier.points);
    // Rapids win over a ridge in whichever order they are listed.
    if (within && ground.ruling != Ground::rapids) ground.ruling = barrier.isRapids ? Ground::rapids : Ground::ridge;
  }
  for (const Ways::Vale& vale : ways.vales) {
    const P off = cell - vale.middle;
    if (std::hypot(off.x / vale.halfAxes.x, off.y / vale.halfAxes.y) > 1) continue;
    if (ground.ruling == Ground::ridge) ground.ruling = Ground::none;
    ground.steepness = std::min(ground.steepness, kValeSteepness);
  }
  // After the vales, so a ridge that a vale has cleared makes no gorge.
  if (ground.ruling == Ground::ridge && ground.riverRank) ground.ruling = Ground::gorge;
}

}  // namespace

Cells<Ground> survey(const art::Geography& geography, const Ways& ways) {
  const art::Terrain terrain(geography);
  Cells<Ground> cells;
  for (MoveCell cell : allCells()) cells[cell] = naturalGround(terrain, cell);
  for (const art::River& river : geography.rivers)
    if (river.carriesBoats()) markRiver(cells, river);
  for (MoveCell cell : allCells()) applyBarriersAndVales(cells[cell], {1. * cell.x, 1. * cell.y}, ways);
  for (const Route& road : ways.roads)
    for (MoveCell cell : road) cells[cell].ruling = Ground::way;
  for (MoveCell ford : ways.fords) cells[ford].ruling = Ground::ford;
  return cells;
}

}  // namespace builder
