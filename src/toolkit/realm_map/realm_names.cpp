#include "toolkit/realm_map/realm_names.hpp"

#include <algorithm>

namespace {

constexpr double cellSide = 10;

struct LandCell {
  Id holder;
  int depth = 0;  // steps to foreign land or to the picture's edge
};
using Cells = std::vector<std::vector<LandCell>>;

// Two sweeps, each taking from the neighbours that it has passed.
void measureDepths(Cells& cells) {
  const int rows = int(cells.size());
  const int columns = int(cells.front().size());
  const auto beyond = [&](int x, int y, Id holder) {
    const bool own = x >= 0 && y >= 0 && x < columns && y < rows && cells[y][x].holder == holder;
    return own ? cells[y][x].depth + 1 : 1;
  };
  for (int y = 0; y < rows; ++y)
    for (int x = 0; x < columns; ++x) {
      LandCell& cell = cells[y][x];
      cell.depth = std::min(beyond(x - 1, y, cell.holder), beyond(x, y - 1, cell.holder));
    }
  for (int y = rows - 1; y >= 0; --y)
    for (int x = columns - 1; x >= 0; --x) {
      LandCell& cell = cells[y][x];
      cell.depth = std::min({cell.depth, beyond(x + 1, y, cell.holder), beyond(x, y + 1, cell.holder)});
    }
}

double middleOf(size_t cell) { return (double(cell) + .5) * cellSide; }

// Clears the cells of one holder that hang together with this one.
NamePlace takeStretch(Cells& cells, size_t firstX, size_t firstY) {
  NamePlace place{cells[firstY][firstX].holder};
  int deepest = 0;
  for (std::vector<std::pair<size_t, size_t>> open{{firstX, firstY}}; !open.empty();) {
    const auto [x, y] = open.back();
    open.pop_back();
    if (y >= cells.size() || x >= cells[y].size() || cells[y][x].holder != place.holder) continue;
    cells[y][x].holder = {};
    open.insert(open.end(), {{x - 1, y}, {x + 1, y}, {x, y - 1}, {x, y + 1}});
    place.area += cellSide * cellSide;
    if (cells[y][x].depth <= deepest) continue;
    deepest = cells[y][x].depth;
    place.x = middleOf(x);
    place.y = middleOf(y);
  }
  return place;
}

}  // namespace

std::vector<NamePlace> findNamePlaces(double w, double h, const std::function<Id(double, double)>& holderAt) {
  if (w < cellSide || h < cellSide) return {};
  Cells cells(size_t(h / cellSide), std::vector<LandCell>(size_t(w / cellSide)));
  for (size_t y = 0; y < cells.size(); ++y)
    for (size_t x = 0; x < cells[y].size(); ++x) cells[y][x].holder = holderAt(middleOf(x), middleOf(y));
  measureDepths(cells);

  std::vector<NamePlace> places;
  for (size_t y = 0; y < cells.size(); ++y)
    for (size_t x = 0; x < cells[y].size(); ++x)
      if (cells[y][x].holder) places.push_back(takeStretch(cells, x, y));
  std::ranges::stable_sort(places, std::greater(), &NamePlace::area);
  return places;
}
