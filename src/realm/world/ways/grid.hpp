#pragma once
#include <span>
#include <string_view>

#include "store/map_point.hpp"

class StoryInfo;

// The characters of the map matrix. Any other character is as impassable as `blocked`.
namespace terrain {
constexpr char blocked = '0';
constexpr char land = '2';
constexpr char shore = '3';  // the only land from which an army takes to the water
constexpr char water = '4';
constexpr char rough = '5';  // the search counts it twice
constexpr char road = '6';   // and this half
constexpr char unknown = 0;  // outside the matrix

constexpr bool isPassable(char code) { return code >= land && code <= road; }
constexpr bool isOpen(char code) { return isPassable(code) || code == unknown; }  // to a search
constexpr bool isInland(char code) { return code == land || code == rough || code == road; }
// Between two cells side by side or corner to corner.
constexpr bool canStep(char from, char to) {
  return isOpen(to) && !(from == water && isInland(to)) && !(to == water && isInland(from));
}
}  // namespace terrain

// The cells on which armies walk: a view of a map matrix, one character a cell, row after row.
struct MoveGrid {
  int columns = 0, rows = 0;
  std::string_view cells;
  int cellWidth = 1, cellHeight = 1;  // in map points

  bool contains(MoveCell cell) const { return cell.x >= 0 && cell.x < columns && cell.y >= 0 && cell.y < rows; }
  bool contains(std::span<const MoveCell> way) const;  // every cell of it
  int indexOf(MoveCell cell) const { return cell.y * columns + cell.x; }
  MoveCell cellAt(int index) const { return {index % columns, index / columns}; }
  char code(int index) const { return index >= 0 && index < std::ssize(cells) ? cells[index] : terrain::unknown; }
  // The cell under a point, or the nearest one of the border.
  MoveCell cellUnder(MapPoint point) const;
  // Where an army stands that has reached the cell.
  MapPoint cornerOf(MoveCell cell) const { return {1.0 * cell.x * cellWidth, 1.0 * cell.y * cellHeight}; }
};

// The grid of a game. Do not keep it across a change of the land.
MoveGrid moveGrid(const StoryInfo& story);

// To be called when a game is opened and after a stretch of its matrix was rewritten: forgets the routes found so far.
void refreshMatrix(StoryInfo& story);
// Gives one cell another terrain; nothing for an index outside the matrix.
void changeMapMatrix(StoryInfo& story, int index, char code);

// The index of the move cell, and of the tile, under a point; -1 in a game without a map. Points are not clamped.
int getMoveIndex(const StoryInfo& story, MapPoint point);
int getMapIndex(const StoryInfo& story, MapPoint point);

// The terrain under a point; whether an army may stand there; whether it stands in a boat.
char getBlockNumber(const StoryInfo& story, MapPoint point);
bool isMoveBlock(const StoryInfo& story, MapPoint point);
bool isWaterBlock(const StoryInfo& story, MapPoint point);
