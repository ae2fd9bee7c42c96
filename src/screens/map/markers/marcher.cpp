/*
 * Carries one marker through its deeds frame by frame. A march, strike or fall starts in begin,
 * which notes the clock and a length in spell_; on each frame walk moves x and y along the way,
 * prepare fetches or rests the pictures, and act ends what is over and has place set the sprites.
 * The node's x and y are the ground it has reached, while shift_ is how far it stands aside from
 * there. dress chooses pictures and must follow a change of deed, heading, scale or water; place
 * only moves them. Deeds need a stage, whose clock they read.
 */
#include "screens/map/markers/marcher.hpp"

#include <utility>

#include "realm/world/ways/grid.hpp"
#include "stage/stage.hpp"

namespace {

using art::P;

// Where the second and the third body of a host stand: ahead of the first, and to its left.
constexpr P formations[Marcher::formationCount][2] = {{{-34, 32}, {-34, -32}}, {{0, 42}, {0, -42}},
                                                      {{-40, 0}, {-80, 0}},    {{30, 26}, {30, -26}},
                                                      {{-26, 28}, {26, -28}},  {{-40, 0}, {-20, 36}}};

constexpr double breath = 150;        // ms: between the marches of two days it keeps its stride
constexpr double sideStepTime = 130;  // ms in which it goes two thirds of its way aside
constexpr double flinchTime = 200;
constexpr double longestLunge = 42, recoil = 5;  // map points

}  // namespace

// The formation is kept as a reference: the caller's number must outlive the marker and stay from
// 0 to 5, and a change shows at the next dress.
Marcher::Marcher(MapView& view, const StoryInfo& story, const int& formation)
    : view_(view), story_(story), formation_(formation) {
  const auto sprite = [&] { return sprites_.emplace_back(&make<Sprite>(view.album())); };
  for (Sprite*& group : groups_) group = sprite();
  banner_ = sprite();
  plate_ = std::make_shared<Sprite>(view.album());
  sprites_.push_back(plate_.get());
  on(stage::On::frame, [this](stage::Event&) {
    walk();
    prepare();
    act();
  });
}

void Marcher::show(Party party) {
  party_ = std::move(party);
  if (way_.empty()) {  // else it is on its last steps there
    x = party_.point.x;
    y = party_.point.y;
  }
  if (deed_ == Deed::fall) deed_ = Deed::stand;  // somebody has given it men again
  if (party_.facing && deed_ == Deed::stand) heading_ = headingOf(party_.point, *party_.facing);
  rename(party_.name);
  dress();
  place();
}

void Marcher::dress() {
  const double scale = view_.camera().scale(), letters = view_.letterScale(), size = sizeOfThings(scale);
  const auto put = [&](Sprite& sprite, Artwork artwork, P offset) {
    artwork.dx = offset.x;
    artwork.dy = offset.y;
    artwork.scale = scale;
    sprite.show(std::move(artwork));
  };
  onWater_ = isWaterBlock(story_, {x, y});
  // The stands come sorted by y, so the last group is the lowest on the map, and the plate hangs
  // under that one. Groups without a stand get an empty picture.
  const std::vector<P> stands = standsOf(figure().groups);
  const Artwork body = bodyFor(deed_, heading_);
  for (size_t i = 0; i < groups_.size(); ++i)
    i < stands.size() ? put(*groups_[i], body, stands[i] * size) : put(*groups_[i], {}, {});

  const double right = std::ranges::max(stands, {}, &P::x).x * size + body.box.x + body.box.w;
  const Artwork banner = party_.banner.seal.empty() ? Artwork{} : bannerArtwork(party_.banner, letters, scale);
  put(*banner_, banner, {right - 6 * size, -banner.box.h - 4 * size});
  const Artwork plate = party_.plate ? plateArtwork(*party_.plate, letters, scale) : Artwork{};
  put(*plate_, plate, {-plate.box.w / 2, stands.back().y * size + body.box.y + body.box.h});
}

// Near the view, act glides shift_ towards aside_ over the next frames; elsewhere it jumps at
// once.
void Marcher::stepAside(P offset) {
  aside_ = offset;
  if (near_) return;
  shift_ = offset;
  place();
}

void Marcher::march(const std::vector<MapPoint>& way, double length) {
  // The first point gives way to where the marker is now, so that it does not leap: A, B, C
  // becomes here, B, C.
  way_ = {{x, y}};
  for (size_t step = 1; step < way.size(); ++step) way_.push_back({way[step].x, way[step].y});
  begin(Deed::march, length);
  walk();
}

void Marcher::rehearse(Deed deed, std::optional<P> towards) {
  constexpr size_t most = 4;
  // The four latest are held; a fifth drops the oldest.
  if (rehearsed_.size() == most) rehearsed_.erase(rehearsed_.begin());
  Sprite& sprite = *rehearsed_.emplace_back(std::make_shared<Sprite>(view_.album()));
  sprite.show(bodyFor(deed, towards ? headingTo(*towards) : heading_));
  sprite.fetch();
}

void Marcher::strike(P target, double length) {
  heading_ = headingTo(target);
  const P way = target - stand();
  const bool closesIn = weaponOf(figure()) == Weapon::blade || weaponOf(figure()) == Weapon::ram;
  // With a blade or ram it runs .4 of the way, at most 42: 24 for a target 60 off, 42 for one 200
  // off. Others jerk back by 5.
  lunge_ = unit(way) * (closesIn ? std::min(longestLunge, art::length(way) * .4) : -recoil);
  begin(Deed::strike, length);
}

void Marcher::flinch() { flinch_ = {stage()->clock.now(), flinchTime}; }

void Marcher::fall(double length) { begin(Deed::fall, length); }

void Marcher::setPlate(art::map::Plate plate) {
  party_.plate = std::move(plate);
  dress();
}

bool Marcher::covers(MapPoint point) const {
  return std::ranges::any_of(
      sprites_, [&](const Sprite* sprite) { return sprite->own().has(point.x - stand().x, point.y - stand().y); });
}

stage::Box Marcher::area() const {
  stage::Box all = groups_.front()->own();
  for (const Sprite* group : groups_)
    if (!group->own().empty()) all = all.joined(group->own());
  return {stand().x + all.x, stand().y + all.y, all.w, all.h};
}

stage::Box Marcher::room() const {
  stage::Box all = groups_.front()->own();
  for (const Sprite* sprite : sprites_)
    if (sprite != banner_ && !sprite->own().empty()) all = all.joined(sprite->own());
  // The air is divided by the scale to look the same at any zoom: at scale .5 it is 16 map points.
  // One goes on each side and two on top, none below.
  const double air = 8 / view_.camera().scale();
  return {all.x - air, all.y - 2 * air, all.w + 2 * air, all.h + 2 * air};
}

std::vector<stage::Box> Marcher::pieces() const {
  std::vector<stage::Box> all;
  for (const Sprite* sprite : sprites_)
    if (const stage::Box box = sprite->own(); !box.empty())
      all.push_back({finalStand().x + box.x, finalStand().y + box.y, box.w, box.h});
  return all;
}

// Around the marker's own point, the far ones first.
std::vector<P> Marcher::standsOf(int groups) const {
  // Offsets are turned to the heading and halved in y for the slant, then moved so that their mean
  // lies on the marker's point. Three bodies in formation 2 at heading 0 stand at 0, -40 and -80;
  // the mean is -40, so they end at 40, 0 and -40. At most three groups fit the table.
  const P ahead{std::cos(heading_ * M_PI / 180), std::sin(heading_ * M_PI / 180)};
  std::vector<P> stands{{0, 0}};
  P middle;
  for (int i = 1; i < groups; ++i) {
    const P stand = formations[formation_][i - 1];
    const P ground = ahead * stand.x - across(ahead) * stand.y;
    stands.push_back({ground.x, ground.y / 2});
    middle = middle + stands.back() * (1. / groups);
  }
  std::ranges::sort(stands, {}, &P::y);
  return moved(stands, middle * -1);
}

Artwork Marcher::bodyFor(Deed deed, int heading) const {
  return figureArtwork(figure(), party_.banner, heading, deed, view_.camera().scale());
}

int Marcher::headingTo(P point) const {
  const P from = finalStand();
  return headingOf({from.x, from.y}, {point.x, point.y});
}

void Marcher::begin(Deed deed, double length) {
  // All deeds share spell_, so a march cannot go on beside another deed: the marker is put at its
  // end first.
  if (deed != Deed::march && !way_.empty()) {
    x = way_.back().x;
    y = way_.back().y;
    way_.clear();
  }
  deed_ = deed;
  spell_ = {stage()->clock.now(), length};
  dress();
}

// Only what is near the view has pictures.
void Marcher::prepare() {
  const bool near = view_.near().has(x, y);
  // When it has just left the view this passes once, to rest the sprites; after that it returns
  // here.
  if (!near && !std::exchange(near_, false)) return;
  near_ = near;
  for (Sprite* sprite : sprites_) {
    if (near) sprite->fetch();
    else sprite->rest();
  }
  if (!near) rehearsed_.clear();
}

void Marcher::walk() {
  if (way_.empty()) return;
  const double share = spell_.share(stage()->clock.now());
  const P here = along(way_, share);
  // It looks a tenth of the march back and ahead, so that it turns gradually at a bend: at .5 it
  // faces from .4 to .6.
  const P from = along(way_, std::max(0., share - .1)), to = along(way_, std::min(1., share + .1));
  const int heading = length(to - from) > 0 ? headingOf({from.x, from.y}, {to.x, to.y}) : heading_;
  x = here.x;
  y = here.y;
  stage()->changed = true;
  // share is capped at exactly 1, so this is reached, and only after x and y hold the last point,
  // which goal() reads from now on.
  if (share == 1) way_.clear();
  if (std::exchange(heading_, heading) != heading || onWater_ != isWaterBlock(story_, {x, y})) dress();
}

void Marcher::act() {
  // The time is noted even on idle frames; otherwise the first step aside after a long rest would
  // be done in one leap.
  const double now = stage()->clock.now(), passed = now - std::exchange(lastFrame_, now);
  const bool isStepping = length(aside_ - shift_) > 0;
  if (deed_ == Deed::stand && !isStepping && flinch_.length == 0) return;
  // The share covered depends on the time passed, not on the number of frames: 16 ms cover about
  // 12% of what is left. Below one map point it snaps, or the stepping would hardly end.
  shift_ = length(aside_ - shift_) < 1 ? aside_ : between(shift_, aside_, 1 - std::exp(-passed / sideStepTime));
  if (flinch_.share(now) == 1) flinch_ = {};
  // A fall does not end here: the marker stays fallen until show or another deed changes it.
  if (deed_ != Deed::stand && deed_ != Deed::fall &&
      now >= spell_.start + spell_.length + (deed_ == Deed::march ? breath : 0)) {
    deed_ = Deed::stand;
    dress();
  }
  place();
  stage()->changed |= near_;
}

void Marcher::place() {
  // show may come before the marker is on a stage, so there may be no clock yet.
  const double now = stage() ? stage()->clock.now() : 0, share = spell_.share(now);
  const double hit = flinch_.share(now);
  // Two and a half swings that die away from 4 map points. Without a flinch the share is 1 and the
  // shake is nothing.
  P bodies = shift_ + P{4 * (1 - hit) * std::sin(hit * 5 * M_PI), 0};
  // Out with growing speed, a quarter of the way at share 1/3 and all of it at 2/3, then evenly
  // back: half at 5/6, none at 1.
  if (deed_ == Deed::strike) bodies = bodies + lunge_ * (share < 2. / 3 ? std::pow(share * 1.5, 2) : 3 - 3 * share);
  for (Sprite* sprite : sprites_) {
    // The plate is no child of the marker, so it needs the full map position; the others are
    // placed relative to the node.
    const P at = sprite == plate_.get() ? stand() : bodies;
    sprite->x = at.x;
    sprite->y = at.y;
  }
  const bool isActing = deed_ == Deed::strike || deed_ == Deed::fall;
  const double moment = deed_ == Deed::fall ? share * 1.6 : share;  // the fallen lie for a while
  for (Sprite* group : groups_) group->hold(isActing ? std::optional(moment) : std::nullopt);
  const double fallen = deed_ == Deed::fall ? share : 0;
  // This does not add up over the frames, as the loop above has just set y anew.
  banner_->y += 30 * fallen * fallen;
  // It is opaque for three quarters of the fall, then fades: .4 at share .9, 0 at the end.
  alpha = plate_->alpha = std::min(1., 4 - 4 * fallen);
}
