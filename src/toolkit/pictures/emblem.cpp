#include "toolkit/pictures/emblem.hpp"

#include "stage/painter.hpp"

std::shared_ptr<Emblem> Emblem::flag(const art::map::Faction& owner, double size) {
  return std::make_shared<Emblem>([owner](double dots) { return flagArtwork(owner, dots, 1); }, size);
}

std::shared_ptr<Emblem> Emblem::banner(const art::map::Faction& owner, double size) {
  return std::make_shared<Emblem>([owner](double dots) { return bannerArtwork(owner, dots, 1); }, size);
}

std::shared_ptr<Emblem> Emblem::mark(art::map::Mark mark, double size) {
  constexpr double side = 18;
  const auto artwork = [mark](double dots) {
    return letteringArtwork(std::string("mark ") + art::map::markNames[mark], {0, 0, side, side}, dots, 1,
                            [mark](art::Brush& brush) {
                              drawMark(brush, {side / 2, side / 2}, mark);
                            });
  };
  return std::make_shared<Emblem>(artwork, size);
}

Emblem::Emblem(std::function<Artwork(double)> artwork, double size) : make_(std::move(artwork)), size_(size) {
  const stage::Box box = make_(size).box;
  w = box.w;
  h = box.h;
}

void Emblem::paint(stage::Painter& painter, const stage::View& view) {
  if (const double dots = size_ * view.scaleX; dots != madeFor_) artwork_ = make_(madeFor_ = dots);
  const std::string key = "emblem " + artwork_.key;
  const auto draw = [draw = artwork_.draw] { return draw(0); };
  if (painter.prepare(key, draw)) painter.kept(key, draw, view);
}
