/*
 * Paints a fixed part of the realm map with the districts of given cities dyed, and sets names and
 * a pin on top. Once the view is on the stage and the picture has been read, frame() picks the
 * part, gathers the dyes into a TerritoryPainting and puts up the marks. paint() lets a worker
 * draw from that painting, which no longer changes, and tap() leads a click back through map
 * points to a city. Until frame() has made a painting, both do nothing.
 */
#include "toolkit/realm_map/territory_view.hpp"

#include <fmt/format.h>

#include <map>

#include "base/lists.hpp"
#include "stage/put.hpp"
#include "stage/stage.hpp"
#include "stage/theme.hpp"
#include "stage/utf8.hpp"
#include "store/story.hpp"
#include "toolkit/pictures/looks.hpp"
#include "toolkit/realm_map/realm_picture.hpp"

using stage::Box;

// All that a worker needs: he may not look at the game.
struct TerritoryPainting {
  std::shared_ptr<const RealmPicture> picture;
  // Made of the map's name, the view and each dyed city; paint() adds the width. Anything new that
  // alters the image must go in as well, or different images would bear the same key.
  std::string key;
  Box view;  // map points
  std::map<std::string, art::RealmMap::Dye> dyes;
};

namespace {

Box pinAt(MapPoint tip) {
  // The tip is the middle of the lower edge: a tip at 100, 100 gives a box from 76, 52 to 124,
  // 100.
  constexpr double size = 48;
  return {tip.x - size / 2, tip.y - size, size, size};
}

std::optional<Box> boxAround(const art::RealmMap& districts, const TerritoryView::Subject& subject) {
  constexpr double near = 1100;
  // A pin outweighs the framed cities. When no bounds are found the result is empty, and frame()
  // takes the whole map.
  if (subject.pin) return Box{subject.pin->x - near, subject.pin->y - near, 2 * near, 2 * near};
  std::vector<std::string> ids;
  for (City city : subject.framed) ids.push_back(city->ID.text());
  const auto land = districts.boundsOf(ids);
  if (!land) return {};
  return Box{land->corner.x, land->corner.y, land->opposite.x - land->corner.x, land->opposite.y - land->corner.y};
}

// The title that is painted on the land stands there whole or not at all.
Box besideTitle(Box view, const Box& wanted) {
  constexpr Box title{1760, 11580, 560, 3150};  // as art/land/lettering.cpp paints it
  const double end = title.x + title.w;
  const bool isCut = view.x > title.x || view.y > title.y || view.y + view.h < title.y + title.h;
  // The title ends at x 2320. A view that starts at 2000 and cuts it moves there with its width
  // unchanged, but only if the wanted land starts no further west; otherwise the land matters
  // more.
  if (isCut && !view.cut(title).empty() && end <= wanted.x) view.x = end;
  return view;
}

}  // namespace

// `story_` is a reference that is read again in frame() and at each tap, so the story must outlive
// the view.
TerritoryView::TerritoryView(double w, double h, const StoryInfo& story, Subject subject)
    : Piece(w, h), story_(story), subject_(std::move(subject)), marks_(make<Node>()) {
  mouseChildren = false;
  on(stage::On::click, [this](stage::Event& event) { tap(event); });
  on(stage::On::added,
     [this](stage::Event&) { whenRealmPictureIsRead(*this, story_.config->InfluenceMap, [this] { frame(); }); });
}

void TerritoryView::paint(stage::Painter& painter, const stage::View& view) {
  const Box pixels = view.pixels(own());
  if (!painting_ || pixels.w < 2 || pixels.h < 2) return;
  const int width = toInt(std::ceil(pixels.w));
  const std::string key = fmt::format("{} {}", painting_->key, width);
  // Shares the painting instead of reaching through the view, so the worker can finish even if the
  // view has gone.
  const auto draw = [painting = painting_, width] {
    return painting->picture->washed(painting->view, width, [&](const std::string& city) {
      return painting->dyes.contains(city) ? painting->dyes.at(city) : art::RealmMap::Dye{};
    });
  };
  // Names and pin wait for the land, or they would stand on nothing.
  marks_.visible = painter.prepare(key, draw);
  if (marks_.visible) painter.kept(key, draw, view);
}

void TerritoryView::frame() {
  constexpr double share = .9, narrowest = 2400;  // any closer, the painting would blur
  constexpr double paling = .5;
  TerritoryPainting painting{.picture = realmPictureOf(story_.config->InfluenceMap)};
  if (!painting.picture) return;
  const Box wanted = boxAround(painting.picture->districts, subject_).value_or(painting.picture->whole);
  // The land may fill at most nine tenths of either side. For land of 3000 by 2700 in a view of
  // 800 by 600, the width asks for 3333 and the height for 4000, so the view is 4000 points
  // across.
  const double across = std::max({wanted.w / share, wanted.h * w / h / share, narrowest});
  const Box view = painting.view =
      besideTitle(painting.picture->framed({wanted.middleX(), wanted.middleY()}, across, w / h), wanted);
  painting.key = fmt::format("territory {} {} {} {} {}", story_.config->InfluenceMap, view.x, view.y, view.w, view.h);
  for (City city : subject_.coloured) {
    const Influence holder = city.influence();
    // Cities that nobody holds get no dye, though they still take taps if they are among the
    // coloured ones.
    if (!holder) continue;
    const bool isLit = subject_.lit.empty() || ::contains(subject_.lit, city);
    const unsigned dye = subject_.othersColour && holder != story_.player() ? *subject_.othersColour : colourOf(holder);
    const art::Colour colour = art::mix(art::rgb(dye), art::rgb(0xFFFFFF), isLit ? 0 : paling);
    painting.dyes[city->ID.text()] = {holder->ID.text(), colour};
    painting.key += fmt::format(" {}{}{:x}{}", city->ID.text(), holder->ID.text(), dye, isLit);
  }
  // Must come before the marks, since toUnits() reads the view from `painting_`.
  painting_ = std::make_shared<const TerritoryPainting>(std::move(painting));
  putNames();
  if (subject_.pin) putPin(*subject_.pin);
}

MapPoint TerritoryView::toUnits(MapPoint point) const {
  const Box& view = painting_->view;
  return {(point.x - view.x) / view.w * w, (point.y - view.y) / view.h * h};
}

void TerritoryView::putNames() {
  constexpr double letter = 30, line = 38, dot = 12, gap = 9;
  const stage::Put on(marks_);
  const Box pin = subject_.pin ? pinAt(toUnits(*subject_.pin)) : Box{};
  std::vector<Box> taken;
  const auto isFree = [&](const Box& box) {
    const bool isInside = box.x >= gap && box.y >= gap && box.x + box.w <= w - gap && box.y + box.h <= h - gap;
    return isInside && std::ranges::all_of(taken, [&](const Box& other) { return box.cut(other).empty(); });
  };
  // Earlier cities take their room first. A city gets both dot and name or neither, and its name
  // tries the right, the left, above and below in that order.
  for (City city : subject_.named) {
    const auto [x, y] = toUnits(city.point());
    const double width = letter * double(stage::utf8::length(city.Name())) + 4;
    const Box spot{x - dot / 2, y - dot / 2, dot, dot};
    const Box sides[] = {{x + gap, y - line / 2, width, line},
                         {x - gap - width, y - line / 2, width, line},
                         {x - width / 2, y - gap - line, width, line},
                         {x - width / 2, y + gap, width, line}};
    // Only the name must keep clear of the pin, not the dot. A pin set on a city reaches 24 units
    // to each side and 48 up from it, so that city's name ends up below.
    const Box* side = std::ranges::find_if(sides, [&](const Box& box) { return isFree(box) && box.cut(pin).empty(); });
    if (side == std::end(sides) || !isFree(spot)) continue;
    taken.insert(taken.end(), {spot, *side});
    on.rect(spot, stage::theme::ink);
    on.rect({x - dot / 4, y - dot / 4, dot / 2, dot / 2}, stage::theme::onVermilion);
    on.text(*side, city.Name(), {.font = "brush.ink", .size = letter}).look.shade = true;
  }
}

void TerritoryView::putPin(MapPoint point) {
  constexpr unsigned vermilion = 0xC8321E;
  constexpr double rim = 4;
  const Box pin = pinAt(toUnits(point));
  const stage::Put on(marks_);
  // A larger pale copy underneath leaves a rim 4 units wide around the pin.
  on.icon(pin.x - rim, pin.y - rim, pin.w + 2 * rim, "place", stage::theme::pale);
  on.icon(pin.x, pin.y, pin.w, "place", vermilion);
}

void TerritoryView::tap(const stage::Event& event) {
  if (!painting_ || !tapped || !event.tap()) return;
  const stage::Box at = fromStage({event.x, event.y});
  const Box& view = painting_->view;
  // The reverse of toUnits(): a click halfway across the view falls on the middle of the map part
  // shown.
  const City city =
      story_.cities[Id(painting_->picture->districts.cityAt({view.x + at.x / w * view.w, view.y + at.y / h * view.h}))];
  if (!city || !::contains(subject_.coloured, city)) return;
  const stage::Ref self = shared_from_this();  // the answer may close its window
  tapped(city);
}

TerritoryView& putTerritoryView(stage::Holder& holder, const StoryInfo& story, TerritoryView::Subject subject) {
  holder.removeAll();
  return holder.make<TerritoryView>(holder.w, holder.h, story, std::move(subject));
}
