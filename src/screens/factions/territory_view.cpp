/*
 * Paints a part of the realm map with the districts washed in their holders' colours, and lays
 * city names and pins over it. TerritoryView::paint() first has the districts read, then frame()
 * fixes the view, the dyes and a key in a TerritoryPainting that does not change afterwards. Jobs
 * hold that painting by shared pointer and draw it at the pixel size wanted. Names, pins and taps
 * all convert between map points and the view's own units through painting_->view, so none of them
 * works before frame() has succeeded.
 */
#include "screens/factions/territory_view.hpp"

#include <fmt/format.h>

#include <map>
#include <mutex>

#include "art/realm/realm_map.hpp"
#include "base/lists.hpp"
#include "base/log.hpp"
#include "realm/city/place.hpp"
#include "realm/city/region.hpp"
#include "screens/map/markers/looks.hpp"
#include "stage/put.hpp"
#include "stage/stage.hpp"
#include "stage/theme.hpp"
#include "stage/utf8.hpp"
#include "store/story.hpp"

using stage::Box;

// All that a worker needs: he may not look at the game.
struct TerritoryPainting {
  // The key stands for everything that decides the picture except its pixel size, which
  // TerritoryView::paint() appends.
  std::string file, key;
  std::shared_ptr<const art::RealmMap> districts;
  Box view;  // map points
  // By city ID. A city without a holder has no entry and is washed with a default Dye.
  std::map<std::string, art::RealmMap::Dye> dyes;

  cairo_surface_t* paint(stage::Size size) const;
};

// The surface returned belongs to the caller; only the ground picture and the pen are released
// here.
cairo_surface_t* TerritoryPainting::paint(stage::Size size) const {
  const stage::Surface ground = stage::own(stage::loadPicture(file));
  cairo_surface_t* picture = stage::newSurface(CAIRO_FORMAT_ARGB32, size.w, size.h);
  const std::unique_ptr<cairo_t, decltype(&cairo_destroy)> pen(cairo_create(picture), cairo_destroy);
  if (ground) {
    constexpr double dot = art::RealmMap::kPointsADot;
    // One dot of the ground picture covers kPointsADot map points, so view.w / dot of them must
    // fill size.w pixels.
    cairo_scale(pen.get(), size.w * dot / view.w, size.h * dot / view.h);
    cairo_set_source_surface(pen.get(), ground.get(), -view.x / dot, -view.y / dot);
    // The view may reach past the edge of a small map; there the ground is mirrored instead of
    // left bare.
    cairo_pattern_set_extend(cairo_get_source(pen.get()), CAIRO_EXTEND_REFLECT);
    cairo_paint(pen.get());
    // The washes are made at the width of the target, so the scale of the ground must be gone
    // before they are painted.
    cairo_identity_matrix(pen.get());
  }
  const auto dyeOf = [this](const std::string& city) {
    return dyes.contains(city) ? dyes.at(city) : art::RealmMap::Dye{};
  };
  const art::Picture washes = districts->washes({{view.x, view.y}, {view.x + view.w, view.y + view.h}}, size.w, dyeOf);
  cairo_set_source_surface(pen.get(), washes.surface, 0, 0);
  cairo_paint(pen.get());
  return picture;
}

namespace {

// The districts of the file that was read last; none when they are missing.
std::shared_ptr<const art::RealmMap> districtsOf(const std::string& file) {
  // Held during the reading as well, so that a second caller waits for the result instead of
  // reading the same file again. A painting keeps its own share of the districts when another file
  // takes their place here.
  static std::mutex lock;
  static std::string readFrom;
  static std::shared_ptr<const art::RealmMap> districts;
  const std::lock_guard guard(lock);
  // The name is noted before the attempt: a file that failed gives none at once when asked for
  // again, without another reading.
  if (std::exchange(readFrom, file) == file) return districts;
  districts.reset();
  try {
    districts = std::make_shared<const art::RealmMap>(file);
  } catch (const std::runtime_error& error) {
    Log(error.what());
  }
  return districts;
}

// The box of that shape in which the wanted one takes nine tenths, kept on the map as far as it fits.
Box viewAround(const Box& wanted, double aspect, const Box& map) {
  constexpr double share = .9, narrowest = 2400;  // any closer, the painting would blur
  // At this width the whole map fits. A map of 8000 by 6000 seen at an aspect of 2 needs 12000,
  // which leaves 2000 bare on either side.
  const double widest = std::max(map.w, map.h * aspect);
  // A wanted box of 1800 by 900 at an aspect of 2 asks for 2000 both ways, so the narrowest width
  // wins and the view is 2400 by 1200. The outer limit comes last, so a small map overrules even
  // the narrowest.
  const double width = std::min(widest, std::max({wanted.w / share, wanted.h * aspect / share, narrowest}));
  const auto start = [](double middle, double length, double whole) {
    // A view longer than the map is centred and starts below zero. Testing this first also keeps
    // the upper bound of the clamp from falling below its lower one.
    return length >= whole ? (whole - length) / 2 : std::clamp(middle - length / 2, 0., whole - length);
  };
  return {start(wanted.middleX(), width, map.w), start(wanted.middleY(), width / aspect, map.h), width, width / aspect};
}

// Joins the land of the framed cities with a square around each point. With neither there is no
// box, and frame() falls back on the whole map.
std::optional<Box> boxAround(const art::RealmMap& districts, const TerritoryView::Subject& subject) {
  constexpr double surroundings = 400;
  std::vector<std::string> ids;
  for (City city : subject.framed) ids.push_back(city->ID.text());
  std::optional<Box> box;
  if (const auto land = districts.boundsOf(ids))
    box = Box{land->corner.x, land->corner.y, land->opposite.x - land->corner.x, land->opposite.y - land->corner.y};
  for (MapPoint point : subject.points) {
    const Box near{point.x - surroundings, point.y - surroundings, 2 * surroundings, 2 * surroundings};
    box = box ? box->joined(near) : near;
  }
  return box;
}

}  // namespace

TerritoryView::TerritoryView(double w, double h, const StoryInfo& story, Subject subject)
    : Piece(w, h),
      story_(story),
      subject_(std::move(subject)),
      file_(story.config->InfluenceMap.empty() ? "" : stage::findPicture(story.config->InfluenceMap)),
      nameLayer_(make<Node>()),
      pinLayer_(make<Node>()) {
  // Names and pins lie over the map and must not take the clicks meant for it.
  mouseChildren = false;
  on(stage::On::click, [this](stage::Event& event) { tap(event); });
}

void TerritoryView::paint(stage::Painter& painter, const stage::View& view) {
  if (file_.empty()) return;
  // Run for its side effect: the districts stay in districtsOf(), and no picture comes back. It
  // copies the file name and does not touch the view, which may be gone by then.
  const auto read = [file = file_]() -> cairo_surface_t* {
    districtsOf(file);
    return nullptr;
  };
  if (!painting_ && painter.prepare("districts of " + file_, read)) frame();
  // Rounded up so that a partly covered pixel is painted too: 333 units at a scale of 1.5 give 500
  // pixels, not 499.
  const stage::Size size{toInt(std::ceil(w * view.scaleX)), toInt(std::ceil(h * view.scaleY))};
  if (!painting_ || size.w <= 0 || size.h <= 0) return;
  const std::string key = fmt::format("{} {}x{}", painting_->key, size.w, size.h);
  // The job shares the painting, so it can finish after the view has gone.
  const auto draw = [painting = painting_, size] { return painting->paint(size); };
  // Names and pins stay hidden until the ground for this size is ready.
  nameLayer_.visible = pinLayer_.visible = painter.prepare(key, draw);
  if (nameLayer_.visible) painter.kept(key, draw, view);
}

// Leaves painting_ empty when the districts are missing; paint() then draws nothing.
void TerritoryView::frame() {
  TerritoryPainting painting{.file = file_, .districts = districtsOf(file_)};
  if (!painting.districts) return;
  const ConfigRow& config = *story_.config;
  // The leading 1. makes the products floating point from the start.
  const Box map{0, 0, 1. * config.MapColumns * config.MapUnitWidth, 1. * config.MapRows * config.MapUnitHeight};
  const Box view = painting.view = viewAround(boxAround(*painting.districts, subject_).value_or(map), w / h, map);
  painting.key = fmt::format("realm {} {} {} {}", file_, view.x, view.y, view.w);
  for (City city : subject_.coloured) {
    const Influence holder = city.influence();
    if (!holder) continue;
    painting.dyes[city->ID.text()] = {holder->ID.text(), art::rgb(colourOf(holder))};
    // Holder and colour go into the key, so a city that changes hands gives a new picture and not
    // the kept one.
    painting.key += fmt::format(" {}{}{:x}", city->ID.text(), holder->ID.text(), colourOf(holder));
  }
  // Must be set before the names and pins are put, since toUnits() reads the view from it.
  painting_ = std::make_shared<const TerritoryPainting>(std::move(painting));
  putNames();
  putPins();
}

// From map points to units of this piece: with a view that starts at 1000 and is 2400 wide, x =
// 1600 falls at 150 in a piece 600 wide. tap() does the reverse.
MapPoint TerritoryView::toUnits(MapPoint point) const {
  const Box& view = painting_->view;
  return {(point.x - view.x) / view.w * w, (point.y - view.y) / view.h * h};
}

// Earlier cities take their room first. One whose dot or name finds no free place inside the piece
// gets neither.
void TerritoryView::putNames() {
  constexpr double letter = 30, line = 38, dot = 12, gap = 9;
  const stage::Put on(nameLayer_);
  std::vector<Box> taken;
  const auto isFree = [&](const Box& box) {
    const bool isInside = box.x >= 0 && box.y >= 0 && box.x + box.w <= w && box.y + box.h <= h;
    return isInside && std::ranges::all_of(taken, [&](const Box& other) { return box.cut(other).empty(); });
  };
  for (City city : subject_.named) {
    const auto [x, y] = toUnits(city.point());
    // Counts characters, not bytes, each as wide as the letter is high: two of them need 64.
    const double width = letter * double(stage::utf8::length(city.Name())) + 4;
    const Box spot{x - dot / 2, y - dot / 2, dot, dot};
    // Tried in this order: right, left, above, below.
    const Box sides[] = {{x + gap, y - line / 2, width, line},
                         {x - gap - width, y - line / 2, width, line},
                         {x - width / 2, y - gap - line, width, line},
                         {x - width / 2, y + gap, width, line}};
    const Box* side = std::ranges::find_if(sides, isFree);
    if (side == std::end(sides) || !isFree(spot)) continue;
    taken.insert(taken.end(), {spot, *side});
    on.rect(spot, stage::theme::ink);
    on.rect({x - dot / 4, y - dot / 4, dot / 2, dot / 2}, stage::theme::onVermilion);
    on.text(*side, city.Name(), {.font = "brush.ink", .size = letter}).look.shade = true;
  }
}

// May be called before there is a painting; the points are then kept until frame() puts them.
void TerritoryView::pin(std::vector<MapPoint> points) {
  pins_ = std::move(points);
  if (painting_) putPins();
}

void TerritoryView::putPins() {
  constexpr unsigned vermilion = 0xC8321E;
  constexpr double rim = 4;
  const double size = pins_.size() > 1 ? 22 : 48;
  pinLayer_.removeAll();
  for (MapPoint point : pins_) {
    const auto [x, y] = toUnits(point);
    // Points outside the piece are left out.
    if (!own().has(x, y)) continue;
    // The larger pale icon goes first and shows as a rim around the red one, whose lower edge
    // stands on the point.
    stage::Put(pinLayer_).icon(x - size / 2 - rim, y - size - rim, size + 2 * rim, "place", stage::theme::pale);
    stage::Put(pinLayer_).icon(x - size / 2, y - size, size, "place", vermilion);
  }
}

void TerritoryView::tap(const stage::Event& event) {
  if (!painting_ || !tapped || !event.tap()) return;
  double x = event.x, y = event.y;
  fromStage(x, y);
  const Box& view = painting_->view;
  const City city = story_.cities[Id(painting_->districts->cityAt({view.x + x / w * view.w, view.y + y / h * view.h}))];
  // Only cities that were given to be coloured answer a tap.
  if (!city || !::contains(subject_.coloured, city)) return;
  const stage::Ref self = shared_from_this();  // the answer may close its window
  tapped(city);
}

// Whatever the holder had is removed, so a reference to an earlier view in it must not be used any
// more.
TerritoryView& putTerritoryView(stage::Holder& holder, const StoryInfo& story, TerritoryView::Subject subject) {
  holder.removeAll();
  return holder.make<TerritoryView>(holder.w, holder.h, story, std::move(subject));
}

// Compares the three values in turn, the greatest first; equals keep their order. Since putNames()
// serves earlier cities first, a list sorted this way keeps the weightier names.
std::vector<City> byImportance(std::vector<City> cities) {
  const auto weight = [](City city) { return std::tuple(isCapital(city), isCapital2Area(city), double{city->People}); };
  std::ranges::stable_sort(cities, std::greater(), weight);
  return cities;
}
