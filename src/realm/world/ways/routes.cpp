#include "realm/world/ways/routes.hpp"

#include <algorithm>
#include <queue>

#include "base/lists.hpp"
#include "realm/world/city/neighbours.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/ways/cache.hpp"
#include "realm/world/ways/nearest.hpp"
#include "store/story.hpp"

namespace {

constexpr std::size_t mostSearchesKept = 20000;  // pursuers ask for a new route nearly every day

// ---- searched ways ----

// The cell itself, or else those beside it that can be entered.
std::vector<MoveCell> usableEnds(const MoveGrid& grid, MoveCell cell) {
  if (AStar::isWalkable(grid, cell)) return {cell};
  std::vector<MoveCell> beside;
  for (int x = cell.x - 1; x <= cell.x + 1; ++x)
    for (int y = cell.y - 1; y <= cell.y + 1; ++y)
      if (AStar::isWalkable(grid, {x, y})) beside.push_back({x, y});
  return beside;
}

// Of the cells beside blocked ends only one pair is tried: the nearest that shares neither column nor row.
Route searchBetween(AStar& search, const MoveGrid& grid, MoveCell start, MoveCell end, int limit) {
  if (AStar::isWalkable(grid, start) && AStar::isWalkable(grid, end)) return search.findPath(grid, start, end, limit);
  std::optional<std::pair<MoveCell, MoveCell>> nearest;
  double shortest = 0;
  for (MoveCell from : usableEnds(grid, start))
    for (MoveCell to : usableEnds(grid, end)) {
      const double length = distance(grid.cornerOf(from), grid.cornerOf(to));
      if (from.x == to.x || from.y == to.y || (nearest && length >= shortest)) continue;
      nearest = {from, to};
      shortest = length;
    }
  return nearest ? search.findPath(grid, nearest->first, nearest->second, limit) : Route();
}

// ---- stored ways ----

std::uint64_t pairKey(std::uint64_t first, std::uint64_t second) { return first << 32 | second; }

bool isCut(City from, City to) {
  return contains(from->extra.block_city, to->ID) || contains(to->extra.block_city, from->ID);
}

WayCache::StoredWay lookUpWay(const List<PathRow>& paths, Id from, Id to) {
  if (const PathRow& row = paths[Id(from.text() + to.text())]; !row.Path.empty()) return {&row, false};
  if (const PathRow& row = paths[Id(to.text() + from.text())]; !row.Path.empty()) return {&row, true};
  return {};
}

WayCache::StoredWay storedWay(City from, City to) {
  if (isCut(from, to)) return {};
  const auto number = [](Id id) { return static_cast<std::uint32_t>(static_cast<Id::Code>(id)); };
  const StoryInfo& story = from.story();
  const std::uint64_t key = pairKey(number(from->ID), number(to->ID));
  auto& stored = wayCache(story).stored;
  if (const WayCache::StoredWay* known = stored.find(key)) return *known;
  return stored[key] = lookUpWay(story.reference.path, from->ID, to->ID);
}

void append(Route& route, const MoveGrid& grid, WayCache::StoredWay way) {
  const std::vector<int>& cells = way.row->Path;
  for (std::size_t i = 0; i < cells.size(); ++i) {
    const MoveCell cell = grid.cellAt(cells[way.isReversed ? cells.size() - 1 - i : i]);
    if (route.empty() || route.back() != cell) route.push_back(cell);
  }
}

// The shortest chain of stored ways between neighbours. It is sought from its end, so that it reads from its start.
Route joinStoredWays(const MoveGrid& grid, City from, City to) {
  struct Stop {
    City city;
    std::size_t cellsLeft;
    std::size_t next;  // the stop after this one
  };
  std::vector<Stop> stops{{to, 0, 0}};
  FlatMap<Id, std::size_t> fewestCells;
  fewestCells[to->ID] = 0;
  using Entry = std::pair<std::size_t, std::size_t>;  // the least that the whole chain can take, and a stop
  std::priority_queue<Entry, std::vector<Entry>, std::greater<>> open;
  const auto leastCellsTo = [&, start = grid.cellUnder(from.point())](City city) {
    const MoveCell cell = grid.cellUnder(city.point());
    return static_cast<std::size_t>(std::max(std::abs(cell.x - start.x), std::abs(cell.y - start.y)));
  };

  for (open.emplace(0, 0); !open.empty();) {
    const std::size_t current = open.top().second;
    open.pop();
    const Stop stop = stops[current];
    if (stop.city == from) {
      Route route;
      for (std::size_t i = current; i != 0; i = stops[i].next)
        append(route, grid, storedWay(stops[i].city, stops[stops[i].next].city));
      return route;
    }
    if (stop.cellsLeft > fewestCells[stop.city->ID]) continue;
    for (City neighbour : getNearCity(stop.city)) {
      const std::size_t* known = fewestCells.find(neighbour->ID);
      if (known && *known <= stop.cellsLeft) continue;  // however short the way from there is
      const PathRow* way = storedWay(neighbour, stop.city).row;
      if (!way) continue;
      const std::size_t cells = stop.cellsLeft + way->Path.size() - 1;
      if (known && *known <= cells) continue;
      fewestCells[neighbour->ID] = cells;
      open.emplace(cells + leastCellsTo(neighbour), stops.size());
      stops.push_back({neighbour, cells, current});
    }
  }
  return {};
}

}  // namespace

Route findPath(const StoryInfo& story, MoveCell start, MoveCell end, RouteRequest request) {
  const MoveGrid grid = moveGrid(story);
  if (!grid.contains(start) || !grid.contains(end)) return {};
  WayCache& cache = wayCache(story);
  if (cache.searched.size() >= mostSearchesKept) cache.searched.clear();

  const auto [known, isNew] =
      cache.searched.try_emplace(pairKey(grid.indexOf(start), 2 * grid.indexOf(end) + request.player));
  Route& way = known->second;
  if (isNew)
    way = searchBetween(cache.search, grid, start, end, request.player ? AStar::playerLimit : AStar::computerLimit);
  return {way.begin() + std::min<std::ptrdiff_t>(request.skip, std::ssize(way)), way.end()};
}

Route findPath2(const StoryInfo& story, MapPoint from, MapPoint to, RouteRequest request) {
  const MoveGrid grid = moveGrid(story);
  return findPath(story, grid.cellUnder(from), grid.cellUnder(to), request);
}

Route findPath2City(City from, City to, bool player) {
  const StoryInfo& story = from.story();
  const MoveGrid grid = moveGrid(story);
  if (!from || !to || !grid.columns) return {};
  if (const WayCache::StoredWay way = storedWay(from, to); way.row) {
    Route route;
    append(route, grid, way);
    return route;
  }
  const auto search = [&] {
    return isOnMap(from) && isOnMap(to) ? findPath2(story, from.point(), to.point(), {.player = player}) : Route();
  };
  if (isCity2Player(from)) return search();
  Route way = isCut(from, to) ? search() : Route();  // works may have opened one that the stored ones lead past
  if (way.empty()) way = joinStoredWays(grid, from, to);
  return way.empty() ? search() : way;
}

Route findFarPath(MapPoint from, City to) {
  const StoryInfo& story = to.story();
  if (Route way = findPath2(story, from, to.point(), {.skip = 0}); !way.empty()) return way;
  const City near = getNearestCity(story, from, {Look::mainCity});
  Route way = near ? findPath2(story, from, near.point(), {.skip = 0}) : Route();
  const Route road = way.empty() ? Route() : joinStoredWays(moveGrid(story), near, to);
  if (road.empty()) return {};
  way.insert(way.end(), road.begin(), road.end());
  return way;
}
