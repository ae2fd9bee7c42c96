#include "screens/map/canvas/map_layer.hpp"

#include <utility>

MapLayer::MapLayer(MakeSprite make) : make_(std::move(make)) {}

void MapLayer::fill(std::vector<Item> items) {
  std::unordered_map<Id, std::shared_ptr<Sprite>> before;
  before.reserve(entries_.size());
  for (Entry& entry : entries_) before.emplace(entry.id, std::move(entry.sprite));
  entries_.clear();
  for (Item& item : items) {
    const auto known = before.find(item.id);
    std::shared_ptr<Sprite> sprite = known == before.end() ? make_() : known->second;
    sprite->x = item.x;
    sprite->y = item.y;
    sprite->show(std::move(item.artwork));
    if (sprite->name() != item.name) sprite->rename(std::move(item.name));
    entries_.push_back({item.id, sprite, sprite->area(), sprite->parent() != nullptr});
  }
  follow(near_);
}

void MapLayer::follow(const stage::Box& near) {
  near_ = near;
  removeAll();
  for (Entry& entry : entries_) {
    const bool wasNear = std::exchange(entry.near, !entry.area.cut(near).empty());
    if (entry.near) addChild(entry.sprite);
    else if (wasNear) entry.sprite->rest();
  }
  fetch();
}

bool MapLayer::fetch() {
  bool whole = true;
  for (auto& child : children()) whole &= static_cast<Sprite&>(*child).fetch();
  return whole;
}

std::vector<Id> MapLayer::at(double px, double py) const {
  std::vector<Id> found;
  for (const Entry& entry : entries_)
    if (entry.near && entry.area.has(px, py)) found.push_back(entry.id);
  return found;
}
