#pragma once
// A layer of the map: it knows where everything on it lies, but only what is near the view has a sprite and a picture.
#include "base/id.hpp"
#include "toolkit/pictures/sprite.hpp"

class MapLayer : public stage::Node {
 public:
  struct Item {
    Id id;  // once in a layer
    double x = 0, y = 0;
    stage::Box reach;                  // where it is seen and tapped, in map points from x and y
    std::function<Artwork()> artwork;  // asked when it comes near: all those of a map would take more than a frame
    std::string name;                  // of its node
    stage::Box area() const { return {x + reach.x, y + reach.y, reach.w, reach.h}; }
  };
  using MakeSprite = std::function<std::shared_ptr<Sprite>()>;

  explicit MapLayer(MakeSprite make);

  // All that lies on it now, in the order of drawing. What was there before under the same ID keeps its sprite.
  void fill(std::vector<Item> items);
  // What touches this part of the map is to be kept ready.
  void follow(const stage::Box& near);
  // Asks for the pictures that are missing; true: none is.
  bool fetch();
  // Asks one item for its artwork again.
  void redress(Id id);
  // Whose picture lies under a map point near the view.
  std::vector<Id> at(double px, double py) const;

 private:
  struct Entry {
    Item item;
    std::shared_ptr<Sprite> sprite;  // while it is near
  };
  bool isNear(const Item& item) const;
  std::shared_ptr<Sprite> dress(std::shared_ptr<Sprite> sprite, const Item& item) const;

  MakeSprite make_;
  std::vector<Entry> entries_;
  stage::Box near_;
};

// For a layer of few things, whose artworks may as well be made at once.
MapLayer::Item layerItem(Id id, double x, double y, Artwork artwork);
