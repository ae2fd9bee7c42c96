#pragma once
// A flag, a banner or a mark of the map as a piece of any window. Its origin is its upper left corner.
#include "stage/pieces.hpp"
#include "toolkit/pictures/artworks.hpp"

class Emblem : public stage::Piece {
 public:
  // `size` is design units a unit of the drawing.
  static std::shared_ptr<Emblem> flag(const art::map::Faction& owner, double size);
  static std::shared_ptr<Emblem> banner(const art::map::Faction& owner, double size);
  static std::shared_ptr<Emblem> mark(art::map::Mark mark, double size);

  Emblem(std::function<Artwork(double dotsAUnit)> artwork, double size);
  bool leaf() const override { return true; }
  void paint(stage::Painter& painter, const stage::View& view) override;

 private:
  std::function<Artwork(double)> make_;
  double size_, madeFor_ = 0;
  Artwork artwork_;
};
