#include "realm/world/ways/search.hpp"

#include <algorithm>
#include <numbers>

namespace {

constexpr double diagonal = std::numbers::sqrt2;

double costOfEntering(char code) { return code == terrain::rough ? 2 : code == terrain::road ? 0.5 : 1; }

// The length of the way over plain land without obstacles.
double estimate(MoveCell from, MoveCell to) {
  const int across = std::abs(from.x - to.x);
  const int down = std::abs(from.y - to.y);
  const int slanted = std::min(across, down);
  return diagonal * slanted + (across + down - 2 * slanted);
}

}  // namespace

bool AStar::isWalkable(const MoveGrid& grid, MoveCell cell) {
  return grid.contains(cell) && terrain::isOpen(grid.code(grid.indexOf(cell)));
}

Route AStar::findPath(const MoveGrid& grid, MoveCell start, MoveCell end, int limit) {
  if (!grid.contains(start)) return {};
  if (start == end) return {start};
  if (!isWalkable(grid, end)) return {};

  begin(grid);
  reach(grid.indexOf(start), -1, 0, estimate(start, end));
  for (int looked = 0; looked < limit && !heap.empty(); ++looked) {
    const int index = popBest();
    if (index == grid.indexOf(end)) return wayTo(grid, index);
    expand(grid, index, end);
  }
  return {};
}

void AStar::begin(const MoveGrid& grid) {
  if (++search == 0) {  // the counter has gone round, and old marks could pass for new ones
    nodes.clear();
    search = 1;
  }
  nodes.resize(std::max<std::size_t>(nodes.size(), grid.columns * grid.rows));
  heap.clear();
}

void AStar::expand(const MoveGrid& grid, int index, MoveCell end) {
  const char here = grid.code(index);
  if (here == terrain::blocked) return;
  const MoveCell cell = grid.cellAt(index);
  for (int x = std::max(0, cell.x - 1); x <= std::min(grid.columns - 1, cell.x + 1); ++x)
    for (int y = std::max(0, cell.y - 1); y <= std::min(grid.rows - 1, cell.y + 1); ++y) {
      const int next = grid.indexOf({x, y});
      const char there = grid.code(next);
      if (next == index || !terrain::canStep(here, there)) continue;
      const double step = (x == cell.x || y == cell.y ? 1 : diagonal) * costOfEntering(there);
      const double cost = nodes[index].cost + step;
      if (isBestWay(next, cost)) reach(next, index, cost, estimate({x, y}, end));
    }
}

bool AStar::isBestWay(int index, double cost) const {
  const Node& node = nodes[index];
  return node.search != search || cost < node.cost;
}

// A closed cell that is reached more cheaply takes the new parent but is not opened again.
void AStar::reach(int index, int parent, double cost, double remaining) {
  Node& node = nodes[index];
  if (node.search != search) {
    node.search = search;
    node.heapPlace = static_cast<int>(heap.size());
    heap.emplace_back();
  }
  node.cost = cost;
  node.parent = parent;
  if (node.heapPlace >= 0) siftUp(node.heapPlace, {cost + remaining, remaining, index});
}

int AStar::popBest() {
  const int best = heap.front().index;
  const Open last = heap.back();
  heap.pop_back();
  const int size = static_cast<int>(heap.size());
  int place = 0;
  for (int child = 1; child < size; child = 2 * place + 1) {
    if (child + 1 < size && heap[child + 1].isBefore(heap[child])) ++child;
    if (!heap[child].isBefore(last)) break;
    put(place, heap[child]);
    place = child;
  }
  if (size > 0) put(place, last);
  nodes[best].heapPlace = -1;
  return best;
}

void AStar::siftUp(int place, Open entry) {
  while (place > 0 && entry.isBefore(heap[(place - 1) / 2])) {
    put(place, heap[(place - 1) / 2]);
    place = (place - 1) / 2;
  }
  put(place, entry);
}

void AStar::put(int place, Open entry) {
  heap[place] = entry;
  nodes[entry.index].heapPlace = place;
}

Route AStar::wayTo(const MoveGrid& grid, int index) const {
  Route way;
  for (; index >= 0; index = nodes[index].parent) way.push_back(grid.cellAt(index));
  std::reverse(way.begin(), way.end());
  return way;
}
