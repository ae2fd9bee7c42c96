// The measures of the map, and what the builder does with its move cells.
#pragma once
#include <string>

#include "art/land/field.hpp"
#include "realm/world/ways/grid.hpp"

namespace builder {

constexpr int kCellSide = 64, kTileSide = 1024;  // map points
constexpr int kColumns = art::kMapWidth / kCellSide, kRows = art::kMapHeight / kCellSide;
constexpr int kTileColumns = art::kMapWidth / kTileSide, kTileRows = art::kMapHeight / kTileSide;

inline std::string tilePath(int number) { return "images/map/" + std::to_string(number) + ".jpg"; }

inline bool isOnMap(MoveCell cell) { return cell.x >= 0 && cell.x < kColumns && cell.y >= 0 && cell.y < kRows; }
inline int indexOf(MoveCell cell) { return cell.y * kColumns + cell.x; }
inline MoveCell cellAt(int index) { return {index % kColumns, index / kColumns}; }
inline MoveCell cellUnder(double x, double y) {
  const auto whole = [](double point) { return int(std::clamp(std::floor(point / kCellSide), -1., 1. * kColumns)); };
  return {whole(x), whole(y)};
}
// Armies walk from corner to corner, so a cell stands for the land around its upper left corner.
inline art::P cornerOf(MoveCell cell) { return {1. * cell.x * kCellSide, 1. * cell.y * kCellSide}; }
inline double cellsBetween(MoveCell a, MoveCell b) { return std::hypot(a.x - b.x, a.y - b.y); }
inline int stepsBetween(MoveCell a, MoveCell b) { return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y)); }

// The cells of the map at most `reach` steps away, row after row, the cell itself among them.
inline std::vector<MoveCell> around(MoveCell middle, int reach = 1) {
  std::vector<MoveCell> cells;
  for (int y = std::max(0, middle.y - reach); y <= std::min(kRows - 1, middle.y + reach); y++)
    for (int x = std::max(0, middle.x - reach); x <= std::min(kColumns - 1, middle.x + reach); x++)
      cells.push_back({x, y});
  return cells;
}

inline const std::vector<MoveCell>& allCells() {
  static const std::vector<MoveCell> all = around({}, kColumns);
  return all;
}

// A value for every cell.
template <class T> struct Cells {
  Cells() : Cells(T{}) {}
  explicit Cells(T value) : values(kColumns * kRows, value) {}
  decltype(auto) operator[](MoveCell cell) { return values[indexOf(cell)]; }
  decltype(auto) operator[](MoveCell cell) const { return values[indexOf(cell)]; }
  std::vector<T> values;
};

// The terrain codes, as the game reads them.
struct Matrix : Cells<char> {
  std::string text() const { return {values.begin(), values.end()}; }
  MoveGrid grid() const { return {kColumns, kRows, {values.data(), values.size()}, kCellSide, kCellSide}; }
};

}  // namespace builder
