#include "screens/map/battle/battle_artworks.hpp"

#include <fmt/format.h>

#include <mutex>

#include "art/effects/effects.hpp"
#include "base/number_text.hpp"
#include "stage/pictures.hpp"
#include "toolkit/pictures/artworks.hpp"

namespace {

using art::Brush;
using art::P;

constexpr double clipSize = .5;  // map points for a dot of the asset

// All frames of a clip come from one file, which the first of the workers reads for the others.
class Strip {
 public:
  Strip(std::string path, stage::Size size) : path_(std::move(path)), size_(size) {}

  cairo_surface_t* cut(int frame, P foot) {
    std::call_once(read_, [this] { picture_.surface = stage::loadPicture(path_, {.size = size_}); });
    if (!picture_.surface) return nullptr;
    const std::scoped_lock alone(cutting_);
    art::Picture one = art::cutOut(picture_, {1. * frame * size_.h, 0}, {1. * size_.h, 1. * size_.h});
    one.foot = foot;
    return release(std::move(one));
  }

 private:
  std::string path_;
  stage::Size size_;
  std::once_flag read_;
  std::mutex cutting_;
  art::Picture picture_;
};

int countFrames(const std::string& path) {
  static std::map<std::string, int> known;
  const auto [entry, fresh] = known.try_emplace(path);
  if (const stage::Size size = fresh && !path.empty() ? stage::pictureSize(path) : stage::Size{}; size.h > 0)
    entry->second = size.w / size.h;
  return entry->second;
}

Artwork centred(const std::string& key, P size, double letters, double scale, std::function<void(Brush&)> write) {
  return letteringArtwork(key, {-size.x / 2, -size.y / 2, size.x, size.y}, letters, scale, std::move(write));
}

}  // namespace

Artwork clipArtwork(const std::string& path, double scale) {
  using art::effects::kGround, art::effects::kSide;
  const int frames = countFrames(path), side = int(kSide * clipSize * sizeOfThings(scale));
  if (frames == 0) return {};
  const P foot{std::round(kGround.x / kSide * side), std::round(kGround.y / kSide * side)};
  const auto strip = std::make_shared<Strip>(path, stage::Size{side * frames, side});
  return {.key = fmt::format("clip {}@{}", path, side),
          .draw = [strip, foot](int frame) { return strip->cut(frame, foot); },
          .box = {-foot.x, -foot.y, 1. * side, 1. * side},
          .scale = scale,
          .frames = frames};
}

Artwork explosionArtwork(int kind, double size, double scale) {
  constexpr int frames = 9;
  const double zoom = size * sizeOfThings(scale);
  const auto draw = [=](int frame) {
    return release(
        art::map::paint(zoom, [&](Brush& brush) { art::battle::drawExplosion(brush, kind, (frame + .6) / frames); }));
  };
  return {.key = fmt::format("explosion {}@{}", kind, zoom),
          .draw = draw,
          .box = {-55 * zoom, -65 * zoom, 110 * zoom, 80 * zoom},
          .scale = scale,
          .frames = frames};
}

Artwork numberArtwork(double damage, double letters, double scale) {
  const std::string figure = (damage < 0 ? "+" : damage > 0 ? "-" : "") + numberText(std::abs(damage));
  return centred("number " + figure, art::battle::numberSize(figure), letters, scale,
                 [=](Brush& brush) { art::battle::drawNumber(brush, figure, damage < 0); });
}

Artwork calloutArtwork(const std::string& words, const art::map::Faction& user, double letters, double scale) {
  return centred("callout " + words + keyOf(user), art::battle::calloutSize(words), letters, scale,
                 [=](Brush& brush) { art::battle::drawCallout(brush, words, user); });
}

Artwork dustArtwork(P size, double scale) {
  constexpr double step = 64, coarse = 4;  // a fight that shifts a little keeps its picture
  constexpr P widest{768, 512};
  const auto halfOf = [&](double length, double most) {
    return std::min(most, std::ceil(length * scale / 2 / step) * step);
  };
  const P half{halfOf(size.x, widest.x), halfOf(size.y, widest.y)};
  const auto draw = [half](int) {
    const art::Picture small =
        art::trimmed(1 / coarse, [&](Brush& brush) { art::battle::drawDustOfBattle(brush, half); });
    return release(art::scaled(small, coarse));
  };
  return {.key = fmt::format("dust {} {}", half.x, half.y),
          .draw = draw,
          .box = {-half.x, -half.y, 2 * half.x, 2 * half.y},
          .scale = scale};
}

Artwork stampArtwork(const std::string& words, double letters, double scale) {
  return centred("stamp " + words, {art::battle::stampSide, art::battle::stampSide}, letters, scale,
                 [=](Brush& brush) { art::battle::drawStamp(brush, words); });
}

Artwork balanceArtwork(const art::battle::Balance& balance, double letters, double scale) {
  std::string key = "balance";
  for (const auto* side : {&balance.left, &balance.right})
    key += fmt::format(" {} {} {}", keyOf(side->faction), side->men, side->losses);
  return centred(key, art::battle::balanceSize, letters, scale, [=](Brush& brush) { drawBalance(brush, balance); });
}
