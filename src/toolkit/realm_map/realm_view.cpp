/*
 * Shows a part of the realm picture, `seen_`, which is moved by drag, wheel and pinch or glides to
 * `goal_`. show() copies holders and cities out of the story, and dye() turns them into a table of
 * colours that workers may share. Painting asks for two sheets: a rough one of the whole map,
 * stretched while the view moves, and a fine one of `seen_` once it rests. look() restarts the
 * wait for that rest, and the frame event ends it and lays the names out anew. Names are pinned to
 * map points, so in between they are only shifted.
 */
#include "toolkit/realm_map/realm_view.hpp"

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/lists.hpp"
#include "base/ranking.hpp"
#include "stage/painter.hpp"
#include "stage/put.hpp"
#include "stage/stage.hpp"
#include "stage/utf8.hpp"
#include "store/story.hpp"
#include "toolkit/pictures/looks.hpp"
#include "toolkit/realm_map/realm_names.hpp"

using art::P;
using stage::Box;
using stage::Event;
using stage::On;

namespace {

constexpr double narrowest = 4200, usualAcross = 7000;  // map points
constexpr double restAfter = 120;                       // ms without motion
constexpr int roughWidth = 1280;
constexpr unsigned silk = 0xE6D9B8;

P middleOf(const Box& box) { return {box.middleX(), box.middleY()}; }

}  // namespace

RealmView::RealmView(double w, double h) : Piece(w, h), lettering_(make<Node>()) {
  mouseChildren = false;
  lettering_.mask = own();
  listen();
}

// The holder's first child must be a RealmView; on any other kind the cast throws std::bad_cast.
RealmView& realmViewIn(stage::Holder& holder) {
  if (holder.children().empty()) holder.make<RealmView>(holder.w, holder.h);
  return dynamic_cast<RealmView&>(*holder.children().front());
}

// ---- what it shows

void RealmView::show(const StoryInfo& story) {
  picture_ = realmPictureOf(story.config->InfluenceMap);
  holders_.clear();
  holderOfCity_.clear();
  for (Influence faction : story.influences.all()) {
    Holder& holder = holders_[faction->ID] = {faction->InfluenceName, colourOf(faction), {}};
    for (City city : story.influenceCities.of(faction->ID)) {
      holder.cities.push_back(city->ID.text());
      holderOfCity_[city->ID.text()] = faction->ID;
    }
  }
  // Cleared twice: here so that choose() does not return early on an unchanged choice and jumps,
  // and below because goTo() has just set it, so that the caller's own first choice jumps too.
  placed_ = false;
  choose({});
  placed_ = false;
}

void RealmView::choose(Id faction) {
  // Choosing the same faction again does not pull back a view that has been dragged away.
  if (placed_ && faction == chosen_) return;
  chosen_ = faction;
  dye();
  goTo(picture_ ? frameOf(faction) : Box{});
}

void RealmView::trace(Way way) {
  // Stored first, since framed() and writeEndsOfWay() both read it on the way to the new place.
  way_ = std::move(way);
  if (picture_ && !way_.points.empty()) goTo(frameOf(way_));
}

void RealmView::goTo(const Box& part) {
  goal_.reset();
  // The exchange stands first so that `placed_` is set even when there is no picture. The names
  // below are laid out for the destination already, and slide into place during the glide.
  if (std::exchange(placed_, true) && picture_ && part != seen_) goal_ = part;
  else seen_ = part;
  writeNames(part);
}

Id RealmView::holderAt(P point) const {
  const auto found = picture_ ? holderOfCity_.find(picture_->districts.cityAt(point)) : holderOfCity_.end();
  return found == holderOfCity_.end() ? Id() : found->second;
}

// ---- where it looks

P RealmView::pointAt(double pixelX, double pixelY) const {
  // One scale serves both axes, which holds because framed() gives boxes of the view's own shape.
  // With 7000 map points across 1000 units, each unit is 7 points.
  const Box at = fromStage({pixelX, pixelY});
  return P{seen_.x, seen_.y} + P{at.x, at.y} * (seen_.w / w);
}

Box RealmView::framed(P centre, double across) const {
  // Needs `picture_`, so callers test it first. A way may be short, so with one the view may close
  // in to 2100 points instead of 4200.
  return picture_->framed(centre, std::max(across, way_.points.empty() ? narrowest : narrowest / 2), w / h);
}

Box RealmView::frameOf(Id faction) const {
  constexpr double withNeighbours = 1.25;
  const auto holder = holders_.find(faction);
  const auto bounds = holder == holders_.end() ? std::nullopt : picture_->districts.boundsOf(holder->second.cities);
  if (!bounds) return framed(middleOf(picture_->whole), picture_->whole.w);
  // Width and height are both turned into a width. Bounds of 4000 by 3000 grow to 5000 by 3750; in
  // a view of 1600 by 900 that height asks for 6667, so `usualAcross` wins with 7000.
  const P size = (bounds->opposite - bounds->corner) * withNeighbours;
  return framed((bounds->corner + bounds->opposite) * .5, std::max({size.x, size.y * w / h, usualAcross}));
}

Box RealmView::frameOf(const Way& way) const {
  constexpr double withLabels = 1.6;
  // The way must have a point, as minmax of an empty range is undefined; trace() sees to that.
  const auto [west, east] = std::ranges::minmax(way.points, {}, &P::x);
  const auto [north, south] = std::ranges::minmax(way.points, {}, &P::y);
  const double across = std::max(east.x - west.x, (south.y - north.y) * w / h) * withLabels;
  return framed({(west.x + east.x) / 2, (north.y + south.y) / 2}, across);
}

void RealmView::look(const Box& part) {
  // A drag against the map's edge yields the same box, and so does not put off the rest.
  if (part == seen_) return;
  seen_ = part;
  resting_ = false;
  movedAt_ = stage()->clock.now();
  stage()->changed = true;
  placeNames();
}

void RealmView::glide() {
  constexpr double shareAFrame = .25;
  const P way = middleOf(*goal_) - middleOf(seen_);
  const double growth = goal_->w - seen_.w;
  // Arrived when the offset of the middle and the difference in width together come to less than
  // two units of the view. Steps of a quarter (1000 points left, then 750, then 563) would
  // otherwise never quite end.
  const bool arrived = std::hypot(way.x, way.y, growth) < 2 * seen_.w / w;
  if (arrived) return look(*std::exchange(goal_, {}));
  look(framed(middleOf(seen_) + way * shareAFrame, seen_.w + growth * shareAFrame));
}

void RealmView::listen() {
  on(On::press, [this](Event& down) {
    // Holds the map point under the pointer. It stays empty without a picture, which is what lets
    // the move handler call framed().
    if (picture_) grabbed_ = pointAt(down.x, down.y);
  });
  on(On::release, [this](Event&) { grabbed_.reset(); });
  on(On::out, [this](Event&) { grabbed_.reset(); });
  on(On::move, [this](Event& to) {
    if (!grabbed_) return;
    goal_.reset();
    // Brings the grabbed point back under the pointer: if it was at x 5000 and the pointer is now
    // over 4900, the middle moves by 100.
    look(framed(middleOf(seen_) + *grabbed_ - pointAt(to.x, to.y), seen_.w));
  });
  const auto zoom = [this](const Event& at, double factor) {
    if (!picture_) return;
    goal_.reset();
    const P held = pointAt(at.x, at.y);
    // The width that the limits allow is found first, and the middle follows that one. Zooming
    // from 6000 to 3000 stops at 4200, so the middle keeps .7 of its distance from the held point;
    // with the raw factor the view would creep sideways at the limit.
    const double across = framed(held, seen_.w / factor).w;
    look(framed(held + (middleOf(seen_) - held) * (across / seen_.w), across));
  };
  // A wheel of 3 enlarges by 1.19, one of -3 shrinks to .84, so equal turns cancel out.
  on(On::wheel, [zoom](Event& turn) { zoom(turn, std::pow(1.06, turn.wheel)); });
  on(On::pinch, [zoom](Event& pinch) { zoom(pinch, pinch.factor); });
  on(On::click, [this](Event& up) {
    const Id faction = holderAt(pointAt(up.x, up.y));
    if (up.tap() && faction && tapped) tapped(faction);
  });
  on(On::frame, [this](Event&) {
    if (goal_) return glide();
    if (resting_ || stage()->clock.now() < movedAt_ + restAfter) return;
    // Asks for one more drawing, in which paintLand() can order the fine sheet.
    resting_ = stage()->changed = true;
    writeNames(seen_);
  });
}

// ---- drawing

// The chosen one first, then by size: who finds no room left goes without.
void RealmView::writeNames(const Box& part) {
  constexpr double leastNamed = 900, leastNamedAgain = 9000;  // square units
  lettering_.removeAll();
  // `names_` points at nodes of `lettering_`, so the two are always emptied together.
  names_.clear();
  if (!picture_) return;
  // Measured on `part`, not on `seen_`, because goTo() calls this before the glide has begun.
  const auto onMap = [&](double x, double y) { return P{part.x, part.y} + P{x, y} * (part.w / w); };
  auto places = findNamePlaces(w, h, [&](double x, double y) { return holderAt(onMap(x, y)); });
  putFirst(places, [this](const NamePlace& place) { return place.holder == chosen_; });
  std::vector<Box> taken = writeEndsOfWay(part);
  std::vector<Id> named;
  for (const NamePlace& place : places) {
    // A holder counts as named from its first place on, even if that place is then refused; its
    // later ones need the greater area.
    const bool first = addOnce(named, place.holder);
    const bool chosen = first && place.holder == chosen_;
    if (!chosen && place.area < (first ? leastNamed : leastNamedAgain)) continue;
    const std::string& name = holders_.at(place.holder).name;
    // A quarter of the side of a square of that area, in steps of 4: an area of 40000 gives 50,
    // which becomes 52. Small places are raised to 28, or 44 for the chosen one.
    const double size = std::round(std::clamp(std::sqrt(place.area) / 4, chosen ? 44. : 28., 64.) / 4) * 4;
    const double margin = chosen ? 10 : 5;
    const P half{size * double(stage::utf8::length(name)) / 2 + margin, size / 2 + margin * .6};
    const Box room{place.x - half.x, place.y - half.y, 2 * half.x, 2 * half.y};
    const bool crowded = std::ranges::any_of(taken, [&](const Box& other) { return !other.cut(room).empty(); });
    // The chosen name is written even where it is crowded or crosses the edge.
    if (!chosen && (crowded || !own().has(room.x, room.y) || !own().has(room.x + room.w, room.y + room.h))) continue;
    taken.push_back(room);
    const stage::Put put(lettering_.make<Node>());
    const Box around{-half.x, -half.y, room.w, room.h};
    if (chosen) put.skin(around, "silk");
    put.text(around, name, {.font = "brush.ink", .size = size}).look.shade = !chosen;
    names_.push_back({&put.on, onMap(place.x, place.y)});
  }
  placeNames();
}

// Each on the side that the way does not take. Gives their room.
std::vector<Box> RealmView::writeEndsOfWay(const Box& part) {
  constexpr double size = 32, margin = 8, lift = 38;
  if (way_.points.empty()) return {};
  const P start = way_.points.front(), end = way_.points.back();
  // When the way runs south, the start's label stands 38 units above its point and the end's 38
  // below; otherwise the reverse.
  const double down = end.y > start.y ? lift : -lift;
  std::vector<Box> rooms;
  for (const auto& [name, point, shift] : {std::tuple{way_.from, start, -down}, {way_.to, end, down}}) {
    if (name.empty()) continue;
    const P half{size * double(stage::utf8::length(name)) / 2 + margin, size / 2 + margin / 2};
    const Box around{-half.x, shift - half.y, 2 * half.x, 2 * half.y};
    const stage::Put put(lettering_.make<Node>());
    put.skin(around, "silk");
    put.text(around, name, {.font = "brush.ink", .size = size});
    names_.push_back({&put.on, point});
    const P at = (point - P{part.x, part.y}) * (w / part.w);
    rooms.push_back({at.x + around.x, at.y + around.y, around.w, around.h});
  }
  return rooms;
}

void RealmView::placeNames() {
  for (const auto& [node, point] : names_) {
    node->x = (point.x - seen_.x) * w / seen_.w;
    node->y = (point.y - seen_.y) * w / seen_.w;
  }
}

void RealmView::dye() {
  const double paling = chosen_ ? .42 : .2;  // of all but a chosen one
  // A new table each time, never a change to the old one: workers may still be reading that, and
  // ask() knows outdated sheets by the table's address.
  auto dyes = std::make_shared<Dyes>();
  for (const auto& [faction, holder] : holders_) {
    const art::Colour colour = art::mix(art::rgb(holder.colour), art::rgb(0xFFFFFF), faction == chosen_ ? 0 : paling);
    for (const std::string& city : holder.cities) dyes->emplace(city, art::RealmMap::Dye{faction.text(), colour});
  }
  dyes_ = std::move(dyes);
}

// A worker paints it; until then the sheet before stays.
void RealmView::ask(stage::Painter& painter, Sheets& sheets, const Box& part, int width) const {
  static int count = 0;
  const auto fits = [&](const Sheet& sheet) {
    return sheet.part == part && sheet.width == width && sheet.dyes == dyes_;
  };
  if (fits(sheets.shown)) return;
  // An order that still fits keeps its key from frame to frame; a new key each time would start
  // the work over.
  if (!fits(sheets.coming))
    sheets.coming = {part, width, dyes_, fmt::format("realm {}", ++count), std::make_shared<stage::Surface>()};
  // Holds its own shares of picture, dyes and surface and nothing of the view, which may be gone
  // before the worker ends.
  const auto paint = [picture = picture_, sheet = sheets.coming]() -> cairo_surface_t* {
    const auto dyeOf = [&](const std::string& city) {
      const auto found = sheet.dyes->find(city);
      return found == sheet.dyes->end() ? art::RealmMap::Dye{} : found->second;
    };
    *sheet.surface = stage::own(picture->washed(sheet.part, sheet.width, dyeOf));
    // The result is already in the sheet's surface, so the painter gets none to keep.
    return nullptr;
  };
  if (painter.prepare(sheets.coming.key, paint)) sheets.shown = std::exchange(sheets.coming, {});
}

void RealmView::paint(stage::Painter& painter, const stage::View& view) {
  paintLand(painter, view);
  if (picture_ && !way_.points.empty()) paintWay(painter, view);
}

void RealmView::paintWay(stage::Painter& painter, const stage::View& view) const {
  constexpr unsigned vermilion = 0xA8231A;
  constexpr double line = 5, dot = 9, halo = 3;
  stage::View within = view;
  within.clip = view.clip.cut(view.pixels(own()));
  const auto shown = [this](P point) { return (point - P{seen_.x, seen_.y}) * (w / seen_.w); };
  const auto course = [&](cairo_t* pen) {
    for (P point : way_.points) cairo_line_to(pen, shown(point).x, shown(point).y);
  };
  for (const auto& [colour, wider] : {std::pair{silk, halo}, {vermilion, 0.}}) {
    painter.shape(course, colour, line + 2 * wider, within);
    for (P end : {shown(way_.points.front()), shown(way_.points.back())})
      painter.shape([end, radius = dot + wider](cairo_t* pen) { cairo_arc(pen, end.x, end.y, radius, 0, 2 * M_PI); },
                    colour, 0, within);
  }
}

void RealmView::paintLand(stage::Painter& painter, const stage::View& view) {
  const Box pixels = view.pixels(own());
  const int width = int(std::ceil(pixels.w));
  if (!picture_ || pixels.w < 2 || pixels.h < 2) return painter.fill(pixels, silk, view.faded(.1));
  stage::View within = view;
  within.clip = view.clip.cut(pixels);
  // While the view moves `seen_` differs at each step, and a fine sheet ordered then would be
  // outdated before it was shown.
  const bool rests = resting_ && !goal_;
  if (rests) ask(painter, fine_, seen_, width);
  ask(painter, rough_, picture_->whole, roughWidth);
  const Sheet &fine = fine_.shown, &rough = rough_.shown;
  // Dyes are not compared here, so the old fine sheet stays up until the newly dyed one is ready.
  if (rests && fine.part == seen_ && fine.width == width) return painter.surface(fine.surface->get(), within);
  if (rough.surface) return stretch(painter, within, rough.surface->get(), rough.part);
  stretch(painter, within, picture_->land.get(), picture_->whole);
}

void RealmView::stretch(stage::Painter& painter, const stage::View& view, cairo_surface_t* picture,
                        const Box& part) const {
  // Pixels to a map point. With 7000 points on 1400 pixels it is .2, so a part 20000 points wide
  // takes 4000 pixels and its 1280 dots are enlarged 3.125 times.
  const double dotsAPoint = view.pixels(own()).w / seen_.w;
  const stage::View moved = view.moved((part.x - seen_.x) * dotsAPoint, (part.y - seen_.y) * dotsAPoint);
  painter.surface(picture, moved, dotsAPoint * part.w / stage::boxOf(picture).w);
}
