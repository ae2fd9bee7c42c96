#include "screens/map/markers/scenery.hpp"

#include "art/map/sights.hpp"
#include "realm/map/fog.hpp"
#include "screens/map/markers/artworks.hpp"
#include "stage/stage.hpp"
#include "store/story.hpp"

void Landmarks::refresh(const StoryInfo& story, bool fullView) {
  const int year = story.date().year();  // what is optional comes and goes with the years
  std::vector<Landmark> landmarks = getLandmarks(story, fullView, std::uint64_t(year));
  std::ranges::stable_partition(landmarks, &Landmark::lower);
  if (landmarks == landmarks_) return;
  landmarks_ = std::move(landmarks);
  layOut();
}

void Landmarks::layOut() {
  std::vector<MapLayer::Item> items;
  for (const Landmark& landmark : landmarks_) {
    const std::string name = landmark.look.substr(landmark.look.rfind('/') + 1);
    if (!art::map::knowsSight(name)) continue;
    items.push_back(
        {landmark.id, landmark.point.x, landmark.point.y, sightArtwork(name, landmark.level, view_.camera().scale())});
  }
  layer_.fill(std::move(items));
}

void Fog::refresh(const StoryInfo& story) {
  std::vector<bool> hidden = getMaskArea(story);
  if (hidden == hidden_) return;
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
  constexpr int kinds = 5;
  const Land& land = view_.land();
  const int column = tile % land.columns, row = tile / land.columns;
  const auto kind = unsigned((column + 2 * row) % kinds) + 1;  // no two neighbours alike
  const double scale = std::min(1., view_.camera().scale());   // mist bears stretching, and a tile of it is large
  const double side = std::max(land.tileWidth, land.tileHeight) * scale;
  return {.id = Id(std::to_string(tile)),
          .x = 1. * column * land.tileWidth,
          .y = 1. * row * land.tileHeight,
          .artwork = {.key = fmt::format("fog {}@{}", kind, side),
                      .draw = [side, kind](int) { return release(art::map::paintFog(int(side), kind)); },
                      .box = {-side * .1, -side * .1, side * 1.2, side * 1.2},
                      .scale = scale}};
}

void Fog::fade(int tile) {
  constexpr double seconds = .5;
  const MapLayer::Item item = cloudOver(tile);
  Sprite& cloud = fading_.add(std::make_shared<Sprite>(view_.album()), item.x, item.y);
  cloud.show(item.artwork);
  view_.stage()->clock.tween(cloud, &stage::Node::alpha, 0, seconds, stage::Ease::circInOut, [&cloud] { cloud.remove(); });
}
