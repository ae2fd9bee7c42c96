#pragma once
// A picture on the map, painted by a worker for the zoom in use.
#include "stage/node.hpp"
#include "toolkit/pictures/album.hpp"

// What a sprite shows. Lengths are dots of the screen.
struct Artwork {
  std::string key;                                  // the same key: the same picture; empty: none
  std::function<cairo_surface_t*(int frame)> draw;  // runs on a worker, so it must hold copies and no record
  stage::Box box;                                   // where it is seen and tapped, around its foot
  double scale = 1;                                 // the dots a map point that it is meant for
  bool lettering = false;  // keeps its size while the zoom changes; the rest grows with the land
  int frames = 1;          // played in a loop
  double dx = 0, dy = 0;   // from the sprite's place to the foot

  // The box in map points, from the sprite's place.
  stage::Box reach() const { return {(box.x + dx) / scale, (box.y + dy) / scale, box.w / scale, box.h / scale}; }
};

// Its position is in map points. Until a new artwork has been painted it goes on showing the old one, stretched to the
// zoom of the moment, so nothing ever blinks.
class Sprite : public stage::Node {
 public:
  explicit Sprite(Album& album) : album_(album) {}

  void show(Artwork artwork);
  // Stops the loop on the frame at that share of it, 0 to 1; none: it runs again.
  void hold(std::optional<double> share) { held_ = share; }
  // Asks for what is missing; true: nothing is. Painting asks too, but later than need be.
  bool fetch();
  // Lets its pictures go, and calls off those not begun.
  void rest();
  // Where it is seen, in its parent's units.
  stage::Box area() const;

  stage::Box own() const override;
  void paint(stage::Painter& painter, const stage::View& view) override;

 protected:
  // The picture to show now; none before the first has come.
  Print print();
  bool isZooming(const stage::View& view) const { return view.scaleX != artwork_.scale; }

 private:
  Album& album_;
  Artwork artwork_;
  std::vector<Print> prints_, coming_;
  double printScale_ = 1, nextFrameAt_ = 0;
  std::optional<double> held_;
  bool current_ = true;
  std::shared_ptr<bool> wanted_;  // workers hold it weakly
};
