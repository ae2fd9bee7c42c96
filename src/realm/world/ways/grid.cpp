#include "realm/world/ways/grid.hpp"

#include <algorithm>
#include <cctype>

#include "store/story.hpp"

namespace {

// How many whole units lie before a coordinate, whatever its size.
int unitsBefore(double coordinate, int unit, int low, int high) {
  const double units = coordinate / unit;
  return units >= high ? high : units > low ? static_cast<int>(units) : low;
}

int indexUnder(MapPoint point, int width, int height, int columns) {
  constexpr int farOutside = 30000;
  if (width <= 0 || height <= 0) return -1;
  return unitsBefore(point.x, width, -farOutside, farOutside) +
         unitsBefore(point.y, height, -farOutside, farOutside) * columns;
}

}  // namespace

bool MoveGrid::contains(std::span<const MoveCell> way) const {
  return std::ranges::all_of(way, [&](MoveCell cell) { return contains(cell); });
}

MoveCell MoveGrid::cellUnder(MapPoint point) const {
  return {unitsBefore(point.x, cellWidth, 0, columns - 1), unitsBefore(point.y, cellHeight, 0, rows - 1)};
}

MoveGrid moveGrid(const StoryInfo& story) {
  const auto& config = story.config;
  if (std::min({config->MoveColumns, config->MoveRows, config->MoveUnitWidth, config->MoveUnitHeight}) <= 0) return {};
  const std::string_view cells = std::string_view(config->MapMatrix).substr(0, config->MoveColumns * config->MoveRows);
  return {config->MoveColumns, config->MoveRows, cells, config->MoveUnitWidth, config->MoveUnitHeight};
}

void refreshMatrix(StoryInfo& story) {
  std::erase_if(story.config->MapMatrix, [](unsigned char code) { return std::isspace(code); });
  story.ways.reset();
}

void changeMapMatrix(StoryInfo& story, int index, char code) {
  if (moveGrid(story).code(index) == terrain::unknown) return;
  story.config->MapMatrix[index] = code;
  story.ways.reset();
}

int getMoveIndex(const StoryInfo& story, MapPoint point) {
  return indexUnder(point, story.config->MoveUnitWidth, story.config->MoveUnitHeight, story.config->MoveColumns);
}

int getMapIndex(const StoryInfo& story, MapPoint point) {
  return indexUnder(point, story.config->MapUnitWidth, story.config->MapUnitHeight, story.config->MapColumns);
}

char getBlockNumber(const StoryInfo& story, MapPoint point) { return moveGrid(story).code(getMoveIndex(story, point)); }

bool isMoveBlock(const StoryInfo& story, MapPoint point) { return terrain::isPassable(getBlockNumber(story, point)); }

bool isWaterBlock(const StoryInfo& story, MapPoint point) { return getBlockNumber(story, point) == terrain::water; }
