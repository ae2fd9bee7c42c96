#pragma once
// A layer of the map: it knows all that lies on it, but only what is near the view stands on the tree and has a picture.
#include "base/id.hpp"
#include "screens/map/canvas/sprite.hpp"

class MapLayer : public stage::Node {
 public:
  struct Item {
    Id id;  // once in a layer
    double x = 0, y = 0;
    Artwork artwork;
    std::string name;  // of its node
  };
  using MakeSprite = std::function<std::shared_ptr<Sprite>()>;

  explicit MapLayer(MakeSprite make);

  // All that lies on it now, in the order of drawing. What was there before under the same ID keeps its sprite.
  void fill(std::vector<Item> items);
  // What touches this part of the map is to be kept ready.
  void follow(const stage::Box& near);
  // Asks for the pictures that are missing; true: none is.
  bool fetch();
  // Whose picture lies under a map point.
  std::vector<Id> at(double px, double py) const;

 private:
  struct Entry {
    Id id;
    std::shared_ptr<Sprite> sprite;
    stage::Box area;
    bool near = false;
  };
  MakeSprite make_;
  std::vector<Entry> entries_;
  stage::Box near_;
};
