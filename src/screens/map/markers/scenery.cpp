/*
 * Fills two layers of the map, one with landmarks and one with clouds over hidden tiles. Each
 * refresh asks the story for the present state and returns early if nothing visible has changed;
 * else it stores the state and calls layOut, which can also be called alone to build the items
 * again for another scale. Tiles that come into sight get a separate cloud on another floor, which
 * fades out while the layer is already without it.
 */
#include "screens/map/markers/scenery.hpp"

#include "art/map/sights.hpp"
#include "base/ranking.hpp"
#include "realm/affairs/map/fog.hpp"
#include "stage/stage.hpp"
#include "store/story.hpp"
#include "toolkit/pictures/artworks.hpp"

namespace {

// Where a piece of a wall or a canal ends that reaches towards `end`: halfway to the next piece, if there is one.
art::P joint(const Landmark& piece, art::P end, const std::vector<Landmark>& all) {
  // Only pieces of the same name, on the side of `end` and nearer than three times its length, are
  // joined. With `end` at (10, 0), a piece 24 to the right gives (12, 0), while one 40 away is
  // ignored and `end` stays.
  double nearest = length(end) * 3;
  art::P found = end;
  for (const Landmark& other : all) {
    const art::P way{other.point.x - piece.point.x, other.point.y - piece.point.y};
    if (other.name != piece.name || way.x * end.x + way.y * end.y <= 0 || length(way) >= nearest) continue;
    nearest = length(way);
    found = way * .5;
  }
  return found;
}

}  // namespace

void Landmarks::refresh(const StoryInfo& story, bool fullView) {
  const int year = story.date().year();  // what is optional comes and goes with the years
  std::vector<Landmark> landmarks = getLandmarks(story, fullView, std::uint64_t(year));
  putFirst(landmarks, std::mem_fn(&Landmark::lower));
  // The season counts too, since the pictures change with it even when the list is the same.
  if (landmarks == landmarks_ && date_.season() == story.date().season()) return;
  date_ = story.date();
  landmarks_ = std::move(landmarks);
  layOut();
}

void Landmarks::layOut() {
  constexpr double namesFrom = .7;  // further out the names of the places need the room
  const double scale = view_.camera().scale();
  std::vector<MapLayer::Item> items;
  for (const Landmark& landmark : landmarks_) {
    // The last part of the look's path names the sight; without a slash rfind gives npos, and
    // adding 1 wraps to 0, which takes the whole. An unknown sight is left out.
    std::optional<art::map::Sight> sight = art::map::findSight(landmark.look.substr(landmark.look.rfind('/') + 1));
    if (!sight) continue;
    const bool piece = length(sight->to) > 0;
    sight->level = landmark.level;
    if (piece) {
      sight->from = joint(landmark, sight->from, landmarks_);
      sight->to = joint(landmark, sight->to, landmarks_);
    }
    const std::string caption = piece || landmark.lower || scale < namesFrom ? "" : landmark.name;
    const auto [x, y] = landmark.point;
    const art::map::Season season = seasonAt(view_.land(), y, date_);
    items.push_back(layerItem(landmark.id, x, y, sightArtwork(*sight, caption, scale, season)));
  }
  layer_.fill(std::move(items));
}

void Fog::refresh(const StoryInfo& story) {
  std::vector<bool> hidden = getMaskArea(story);
  if (hidden == hidden_) return;
  // Must come before hidden_ is replaced: the fading cloud is drawn from its old neighbours. An
  // empty new list means that nothing is hidden any more.
  for (size_t tile = 0; tile < hidden_.size(); ++tile)
    if (hidden_[tile] && (hidden.empty() || !hidden[tile])) fade(int(tile));
  hidden_ = std::move(hidden);
  layOut();
}

void Fog::layOut() {
  std::vector<MapLayer::Item> clouds;
  for (size_t tile = 0; tile < hidden_.size(); ++tile)
    if (hidden_[tile]) clouds.push_back(cloudOver(int(tile)));
  layer_.fill(std::move(clouds));
}

MapLayer::Item Fog::cloudOver(int tile) const {
  const Land& land = view_.land();
  const int column = tile % land.columns, row = tile / land.columns;
  const double scale = std::min(1., view_.camera().scale());  // mist bears stretching, and a tile of it is large
  const double side = std::max(land.tileWidth, land.tileHeight) * scale;
  art::map::Mist mist{column, row, clearAround(column, row)};
  // With no clear tile around, column and row are folded into one number and the rest is zero, so
  // such tiles share a few keys. At the edge of the fog each tile keeps its own.
  if (!mist.clear)
    mist = {(column + 2 * row) % art::map::Mist::kinds};  // most look like others, and share their picture
  // The key must hold all that alters the picture, its side included, or a picture of another size
  // could be taken for it.
  return layerItem(Id(std::to_string(tile)), 1. * column * land.tileWidth, 1. * row * land.tileHeight,
                   {.key = fmt::format("fog {},{},{}@{}", mist.column, mist.row, mist.clear, side),
                    .draw = [side, mist](int) { return release(art::map::paintFog(int(side), mist)); },
                    .box = {0, 0, side, side},
                    .scale = scale});
}

// Bits run row by row from the upper left, with 4 for the tile itself. If only the right neighbour
// is clear, bit 5 is set, which gives 32. Ground off the map does not count as clear.
unsigned Fog::clearAround(int column, int row) const {
  const Land& land = view_.land();
  unsigned clear = 0;
  for (int bit = 0; bit < 9; ++bit) {
    const int x = column + bit % 3 - 1, y = row + bit / 3 - 1;
    const bool onMap = x >= 0 && y >= 0 && x < land.columns && y < land.rows;
    if (onMap && !hidden_[y * land.columns + x]) clear |= 1u << bit;
  }
  return clear;
}

void Fog::fade(int tile) {
  constexpr double seconds = .5;
  const MapLayer::Item item = cloudOver(tile);
  Sprite& cloud = fading_.add(std::make_shared<Sprite>(view_.album()), item.x, item.y);
  cloud.show(item.artwork());
  // The floor holds the cloud until the tween is done, so the reference stays good for the
  // callback that removes it.
  view_.stage()->clock.tween(cloud, &stage::Node::alpha, 0, seconds, stage::Ease::circInOut,
                             [&cloud] { cloud.remove(); });
}
