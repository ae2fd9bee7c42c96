/*
 * Turns a list of items into sprites for those that touch near_, and lets the others go. fill()
 * replaces the list and hands on the sprites it can by ID; both it and a moved view end in
 * follow(), which makes what is lacking, rebuilds the children and asks for their pictures.
 */
#include "screens/map/canvas/map_layer.hpp"

#include <utility>

MapLayer::Item layerItem(Id id, double x, double y, Artwork artwork) {
  const stage::Box reach = artwork.reach();
  return {id, x, y, reach, [artwork = std::move(artwork)] { return artwork; }};
}

MapLayer::MapLayer(MakeSprite make) : make_(std::move(make)) {}

void MapLayer::fill(std::vector<Item> items) {
  std::unordered_map<Id, std::shared_ptr<Sprite>> before;
  for (Entry& entry : entries_)
    if (entry.sprite) before.emplace(entry.item.id, std::move(entry.sprite));
  entries_.clear();
  entries_.reserve(items.size());
  for (Item& item : items) {
    const auto known = isNear(item) ? before.find(item.id) : before.end();
    std::shared_ptr<Sprite> sprite = known == before.end() ? nullptr : dress(known->second, item);
    entries_.push_back({std::move(item), std::move(sprite)});
  }
  follow(near_);
}

void MapLayer::follow(const stage::Box& near) {
  near_ = near;
  // They are put back in the order of entries_, which is that of drawing; a sprite merely added
  // when it came near would lie over later items.
  removeAll();
  for (auto& [item, sprite] : entries_) {
    if (!isNear(item)) sprite.reset();
    else if (!sprite) sprite = dress(make_(), item);
    if (sprite) addChild(sprite);
  }
  fetch();
}

bool MapLayer::isNear(const Item& item) const { return !near_.cut(item.area()).empty(); }

std::shared_ptr<Sprite> MapLayer::dress(std::shared_ptr<Sprite> sprite, const Item& item) const {
  sprite->x = item.x;
  sprite->y = item.y;
  sprite->show(item.artwork());
  if (sprite->name() != item.name) sprite->rename(item.name);
  return sprite;
}

bool MapLayer::fetch() {
  bool whole = true;
  // No && here: it would stop at the first missing picture and leave the later ones unasked.
  for (auto& child : children()) whole &= static_cast<Sprite&>(*child).fetch();
  return whole;
}

void MapLayer::redress(Id id) {
  for (const Entry& entry : entries_)
    if (entry.sprite && entry.item.id == id) dress(entry.sprite, entry.item);
}

// The IDs come in the order of drawing, so what lies on top is last.
std::vector<Id> MapLayer::at(double px, double py) const {
  std::vector<Id> found;
  for (const auto& [item, sprite] : entries_)
    if (sprite && item.reach.has(px - item.x, py - item.y)) found.push_back(item.id);
  return found;
}
