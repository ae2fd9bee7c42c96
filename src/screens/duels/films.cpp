#include "screens/duels/films.hpp"

#include "toolkit/pictures/album.hpp"

using namespace stage;

namespace {

constexpr double flashMs = 260;

// Each frame is cut to its own ink, which halves what is kept and what is drawn.
std::vector<Surface> cutUp(const art::Picture& strip, double scale) {
  std::vector<Surface> frames;
  if (!strip.surface) return frames;
  const double width = strip.width() / strip.frames;
  for (int i = 0; i < strip.frames; ++i) {
    art::Picture cell = art::cutOut(strip, {i * width, 0}, {width, 1. * strip.height()});
    cell.foot = strip.foot;
    art::Picture frame = art::scaled(art::cropped(cell), scale);
    frame.foot = {std::round(frame.foot.x), std::round(frame.foot.y)};
    frames.push_back(own(release(std::move(frame))));
  }
  return frames;
}

}  // namespace

Studio::Studio() {
  on(On::frame, [this](Event&) { stage()->changed |= !workers_.take(false).empty(); });
}

void Studio::prepare(std::vector<Footage> wanted) {
  wanted_ = std::move(wanted);
  std::erase_if(reels_, [this](const auto& known) {
    return std::ranges::find(wanted_, known.first, &Footage::key) == wanted_.end();
  });
  if (stage()->waits) return;  // a stage that waits for its pictures would gain nothing
  for (const Footage& footage : wanted_) footage.isRare ? rehearse(footage) : void(order(footage));
}

void Studio::rescale() {
  const double scale = toStage(Box{0, 0, 1, 1}).w;
  if (std::exchange(scale_, scale) == scale) return;
  reels_.clear();
  prepare(wanted_);
}

std::shared_ptr<const Studio::Reel> Studio::reelOf(const Footage& footage) {
  const std::shared_ptr<Reel> reel = order(footage);
  if (!reel->isReady && stage()->waits) workers_.take(true);
  return reel->isReady ? reel : nullptr;
}

std::shared_ptr<Studio::Reel> Studio::order(const Footage& footage) {
  std::shared_ptr<Reel>& reel = reels_[footage.key];
  if (reel) return reel;
  reel = std::make_shared<Reel>();
  reel->scale = scale_;
  workers_.want(std::to_string(++orders_), [footage, awaited = std::weak_ptr(reel)]() -> cairo_surface_t* {
    if (const std::shared_ptr<Reel> blank = awaited.lock()) {
      blank->frames = cutUp(footage.strip(), blank->scale * footage.size);
      blank->isReady = true;
    }
    return nullptr;
  });
  return reel;
}

void Studio::rehearse(const Footage& footage) {
  workers_.want(std::to_string(++orders_), [strip = footage.strip]() -> cairo_surface_t* {
    strip();
    return nullptr;
  });
}

Film::Film(Studio& studio) : studio_(studio) {
  mouseEnabled = false;
  on(On::frame, [this](Event&) {
    const double share = progress();
    stage()->changed |= share < 1 || stage()->clock.now() < flashEnd_;
    if (share >= 1 && ending_ == leaves) remove();
  });
}

void Film::play(Footage footage, double ms, Ending ending) {
  footage_ = std::move(footage);
  start_ = stage()->clock.now();
  length_ = ms;
  ending_ = ending;
}

void Film::flash(unsigned colour) {
  flashColour_ = colour;
  flashEnd_ = stage()->clock.now() + flashMs;
}

double Film::progress() const {
  const double share = (stage()->clock.now() - start_) / length_;
  return ending_ == loops ? std::fmod(share, 1.) : std::min(share, 1.);
}

void Film::paint(Painter& painter, const View& view) {
  if (!footage_.strip) return;
  if (auto reel = studio_.reelOf(footage_)) reel_ = std::move(reel);
  if (!reel_ || reel_->frames.empty()) return;
  const std::size_t count = reel_->frames.size();
  cairo_surface_t* frame = reel_->frames[std::min(count - 1, std::size_t(progress() * double(count)))].get();
  const double stretch = std::abs(view.scaleX / reel_->scale - 1) < .005 ? 1 : view.scaleX / reel_->scale;
  painter.surface(frame, view, stretch);

  const double glare = (flashEnd_ - stage()->clock.now()) / flashMs;
  if (glare <= 0) return;
  View lit = view.faded(.6 * glare);
  lit.effect = {.kind = Effect::flat, .colour = flashColour_};
  painter.surface(frame, lit, stretch);
}
