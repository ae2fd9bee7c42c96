#include "realm/affairs/map/fog.hpp"

#include <algorithm>
#include <charconv>

#include "realm/world/army/army.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/ways/grid.hpp"
#include "store/story.hpp"

namespace {

void setMaskArea(StoryInfo& story, const std::vector<bool>& hidden) {
  std::string text;
  for (size_t tile = 0; tile < hidden.size(); ++tile)
    if (hidden[tile]) text += (text.empty() ? "" : ",") + std::to_string(tile);
  story.config->MaskArea = text;
}

// Lifts the fog from all that a square of one tile's size around the point touches; gives the tiles that were hidden.
std::vector<int> reveal(StoryInfo& story, MapPoint point) {
  std::vector<bool> hidden = getMaskArea(story);
  if (hidden.empty()) return {};
  const ConfigRow& map = *story.config;
  const auto under = [](double at, int size, int count) { return int(std::clamp(at / size, 0., count - 1.)); };
  std::vector<int> revealed;
  for (double down : {-.5, .5})
    for (double right : {-.5, .5}) {
      const int row = under(point.y + down * map.MapUnitHeight, map.MapUnitHeight, map.MapRows);
      const int column = under(point.x + right * map.MapUnitWidth, map.MapUnitWidth, map.MapColumns);
      const int tile = row * map.MapColumns + column;
      if (!hidden[size_t(tile)]) continue;
      hidden[size_t(tile)] = false;
      revealed.push_back(tile);
    }
  if (!revealed.empty()) setMaskArea(story, hidden);
  return revealed;
}

int countWaterCells(const StoryInfo& story, int tile) {
  const ConfigRow& map = *story.config;
  const MoveGrid grid = moveGrid(story);
  const int across = map.MapUnitWidth / grid.cellWidth, down = map.MapUnitHeight / grid.cellHeight;
  const MoveCell first{tile % map.MapColumns * across, tile / map.MapColumns * down};
  int count = 0;
  for (int y = 0; y < down; ++y)
    for (int x = 0; x < across; ++x) count += grid.code(grid.indexOf({first.x + x, first.y + y})) == terrain::water;
  return count;
}

}  // namespace

void initMask(StoryInfo& story) {
  setMaskArea(story, std::vector<bool>(story.config->ShowMask > 0 ? story.map.size() : 0, true));
}

std::vector<bool> getMaskArea(const StoryInfo& story) {
  const ConfigRow& map = *story.config;
  if (map.ShowMask == 0 || map.MaskArea.empty() || map.MapUnitWidth <= 0 || map.MapUnitHeight <= 0) return {};
  std::vector<bool> hidden(size_t(std::max(0, map.MapColumns * map.MapRows)));
  const std::string& text = map.MaskArea;
  for (size_t from = 0; from < text.size(); from = std::min(text.find(',', from), text.size()) + 1) {
    size_t tile = hidden.size();
    std::from_chars(text.data() + from, text.data() + text.size(), tile);
    if (tile < hidden.size()) hidden[tile] = true;
  }
  return hidden;
}

bool isMasked(const StoryInfo& story, MapPoint point) { return maskOf(story)(point); }

std::function<bool(MapPoint)> maskOf(const StoryInfo& story) {
  return [&story, hidden = getMaskArea(story)](MapPoint point) {
    const int tile = hidden.empty() ? -1 : getMapIndex(story, point);
    return tile >= 0 && tile < std::ssize(hidden) && hidden[size_t(tile)];
  };
}

void clearMaskByCityItem(City city) {
  if (city && city->PositionX >= 0 && city->PositionY >= 0) reveal(city.story(), city.point());
}

void clearMaskByArmyItem(Army army) {
  constexpr int openWater = 3;  // cells
  if (!army || !isOnMap(army)) return;
  StoryInfo& story = army.story();
  int water = 0;
  for (int tile : reveal(story, army.point())) water += countWaterCells(story, tile);
  const City home = story.cities[army->FromCity];
  if (water < openWater || !home || home->InfluenceID != army->InfluenceID) return;
  const double luck = story.random.unit();
  home.edit().HangHai += roundHalfUp(luck * 2 + 3);
}

void clearMaskByInfluence(Influence faction) {
  if (!faction || faction.story().config->MaskArea.empty()) return;
  for (City city : getInfluenceCity(faction)) clearMaskByCityItem(city);
  for (Army army : getInfluenceArmy(faction)) clearMaskByArmyItem(army);
}

void clearAllMask(StoryInfo& story) { story.config->MaskArea.clear(); }
