/*
 * Finds the easiest road for pairs of near hubs and prepares roads for drawing. linksOf chooses
 * the pairs, shortest first; layRoads sends them one by one through a RoadLayer, which remembers
 * what is paved, so later roads are drawn onto earlier ones and the order changes the result.
 * withoutRepeats works on finished routes and uses a Network of what is drawn so far to cut them
 * up and drop repeated stretches.
 */
#include "builder/land/roads.hpp"

#include <queue>
#include <set>

#include "base/lists.hpp"

namespace builder {
namespace {

// The search estimates the rest of a road with this, so toilOf must not go below it, or the road
// found may not be the easiest.
constexpr double kCheapestStep = .8;  // on a road that is there already

Cells<bool> crossingsOf(const Cells<Ground>& ground, const std::vector<Site>& hubs) {
  Cells<bool> crossings;
  const auto allowAround = [&](MoveCell middle) {
    for (MoveCell cell : around(middle)) crossings[cell] = true;
  };
  for (const Site& hub : hubs)
    if (hub.kind != Site::pass) allowAround(hub.cell);
  for (MoveCell cell : allCells()) {
    if (ground[cell].ruling == Ground::ford) allowAround(cell);
    if (ground[cell].ruling == Ground::way) crossings[cell] = true;
  }
  return crossings;
}

// Compared by length first, so that a set runs from the shortest link. The smaller index is stored
// as `from`, which makes a pair seen from both ends one entry.
struct Link {
  double cells;
  int from, to;  // cell indexes
  auto operator<=>(const Link&) const = default;
};

// Every hub with its five nearest; however lonely it is, with two.
std::set<Link> linksOf(const std::vector<Site>& hubs) {
  constexpr size_t kMostLinks = 5, kLeastLinks = 2;
  constexpr double kFarthest = 2000. / kCellSide;
  std::set<Link> links;
  for (const Site& hub : hubs) {
    std::vector<Link> own;
    const int here = indexOf(hub.cell);
    for (const Site& other : hubs)
      if (const int there = indexOf(other.cell); there != here)
        own.push_back({cellsBetween(hub.cell, other.cell), std::min(here, there), std::max(here, there)});
    std::sort(own.begin(), own.end());
    for (size_t i = 0; i < std::min(kMostLinks, own.size()); i++)
      if (i < kLeastLinks || own[i].cells < kFarthest) links.insert(own[i]);
  }
  return links;
}

class RoadLayer {
 public:
  RoadLayer(const Cells<Ground>& ground, Cells<bool> crossings) : ground(ground), crossings(std::move(crossings)) {}

  // Empty when the two are not joined by land.
  Route easiest(MoveCell start, MoveCell end) const {
    Cells<double> effort(HUGE_VAL);
    Cells<MoveCell> cameFrom;
    const auto estimate = [&](MoveCell cell) { return effort[cell] + kCheapestStep * cellsBetween(cell, end); };
    using Open = std::pair<double, int>;
    std::priority_queue<Open, std::vector<Open>, std::greater<>> open;
    effort[start] = 0;
    open.emplace(estimate(start), indexOf(start));
    while (!open.empty() && open.top().second != indexOf(end)) {
      const MoveCell cell = cellAt(open.top().second);
      // A cell is queued again when a cheaper way to it is found; the older, dearer entry is known
      // by its larger estimate and skipped.
      const bool outdated = open.top().first > estimate(cell);
      open.pop();
      if (outdated) continue;
      for (MoveCell next : around(cell)) {
        const double spent = effort[cell] + toilOf(next) * cellsBetween(cell, next);
        // The end is let in even on closed ground, as a hub may stand on such a cell.
        if (spent >= effort[next] || (next != end && !isOpen(next))) continue;
        effort[next] = spent;
        cameFrom[next] = cell;
        open.emplace(estimate(next), indexOf(next));
      }
    }
    if (open.empty()) return {};
    Route road{end};
    while (road.back() != start) road.push_back(cameFrom[road.back()]);
    return road;
  }

  void pave(const Route& road) {
    for (MoveCell cell : road) paved[cell] = true;
  }

 private:
  bool isOpen(MoveCell cell) const {
    const Ground& here = ground[cell];
    return !here.isSea && !here.isLake && !here.isBarred() && (!here.riverRank || crossings[cell]);
  }

  // The cube keeps gentle slopes cheap: on dry ground steepness .5 costs 2.75 and 1 costs 15. Once
  // paved, either falls to .8, and a paved river crossing costs at most 1.8. kFerryByRank is read
  // by rank, so only 0 to 2 may come here.
  double toilOf(MoveCell cell) const {
    constexpr double kFerryByRank[] = {0, 7, 4};
    const Ground& here = ground[cell];
    const double climb = 14 * here.steepness * here.steepness * here.steepness;
    const double toil = here.ruling == Ground::way ? 1 : 1 + climb + kFerryByRank[here.riverRank];
    return paved[cell] ? std::min(toil, kCheapestStep + (here.riverRank ? 1 : 0)) : toil;
  }

  const Cells<Ground>& ground;
  Cells<bool> crossings, paved;
};

class Network {
 public:
  void add(const Route& road) {
    for (size_t i = 1; i < road.size(); i++) {
      next[road[i - 1]].push_back(road[i]);
      next[road[i]].push_back(road[i - 1]);
    }
  }
  bool has(MoveCell cell) const { return !next[cell].empty(); }

  bool joins(MoveCell from, MoveCell to, size_t mostSteps) const {
    std::vector<MoveCell> reached{from};
    for (size_t step = 0, done = 0; step < mostSteps; step++)
      for (const size_t known = reached.size(); done < known; done++)
        for (MoveCell cell : next[reached[done]]) addOnce(reached, cell);
    return contains(reached, to);
  }

 private:
  Cells<std::vector<MoveCell>> next;
};

}  // namespace

std::vector<Route> layRoads(const Cells<Ground>& ground, const std::vector<Site>& sites) {
  const std::vector<Site> hubs = filtered(sites, [](const Site& site) { return site.hasRoads(); });
  RoadLayer layer(ground, crossingsOf(ground, hubs));
  std::vector<Route> roads;
  for (const Link& link : linksOf(hubs)) {
    const Route road = layer.easiest(cellAt(link.from), cellAt(link.to));
    // For a link of 10 cells a road of more than 32 is dropped. It isn't paved either, so it draws
    // no others.
    const bool roundabout = double(road.size()) > link.cells * 2.6 + 6;
    if (road.empty() || roundabout) continue;
    layer.pave(road);
    roads.push_back(road);
  }
  return roads;
}

std::vector<Route> withoutRepeats(const std::vector<Route>& roads) {
  constexpr size_t kSmallestLoop = 4;  // a stretch that saves fewer steps would only make a knot
  Network drawn;
  std::vector<Route> stretches;
  for (const Route& road : roads)
    for (auto from = road.begin(); from + 1 < road.end();) {
      // Up to the next cell that is drawn already, or else the road's last cell; neighbouring
      // stretches share that cell.
      const auto to = std::find_if(from + 1, road.end() - 1, [&](MoveCell cell) { return drawn.has(cell); });
      const Route stretch(from, to + 1);
      from = to;
      // A stretch of 10 cells goes when what is drawn joins its ends in 14 steps or fewer; one
      // that is drawn already goes for the same reason.
      if (drawn.joins(stretch.front(), stretch.back(), stretch.size() + kSmallestLoop)) continue;
      drawn.add(stretch);
      stretches.push_back(stretch);
    }
  return stretches;
}

}  // namespace builder
