/*
 * Shows the realm as a map that can be dragged and zoomed, painted from stored tiles. Nothing can
 * be seen or touched until the realm's picture is read and begin() runs. Colours are ordered by
 * wash() for the land and by choose() for the highlight; when a sheet arrives, frame() drops the
 * tiles and paint() makes those in view anew. corner_ and the zoom tie map points to the screen
 * for land and marks alike, and corner_ changes only in lookAt(), so the two move together.
 */
#include "screens/overview/chart.hpp"

#include "base/lists.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/faction/faction.hpp"
#include "screens/map/map.hpp"
#include "stage/painter.hpp"
#include "stage/stage.hpp"
#include "store/cities.hpp"
#include "toolkit/pictures/looks.hpp"

using art::P;
using stage::Box;
using stage::Event;
using stage::On;

namespace {

constexpr double closest = 2, zoomANotch = .1, blinkEvery = 1000;
constexpr int tileSide = 128;
constexpr double screensKept = 5;
constexpr unsigned silk = 0xD9C9A3, highlight = 0xFFE9A8;
constexpr unsigned provinceDyes[] = {0xE3B26B, 0x8FBF9F, 0xD98F86, 0x8FAED0, 0xC9C47A, 0xB79AC6, 0x7FC0BE};

}  // namespace

RealmChart::RealmChart(const StoryInfo& story) : story_(story), marks_(make<ChartMarks>()) {
  using enum ChartLayer;
  // The marks are children of the chart; the mouse is left to the chart itself, which asks them
  // through armyAt() what was hit.
  mouseChildren = false;
  for (ChartLayer layer : {holders, flags, events, cityNames, districtNames, roads})
    layers_.set(static_cast<std::size_t>(layer));
  // begin() needs both the stage and the picture, so it waits for the one and then for the other.
  once(On::added, [this](Event&) { whenRealmPictureIsRead(*this, story_.config->InfluenceMap, [this] { begin(); }); });
}

// Without a picture it ends before listen(), so the chart stays deaf as well as blank. The roads
// must be there before wash() puts them into the design. Choosing chosen_ again shows a faction
// picked before the picture came; as that is no change, the view stays on the player's home.
void RealmChart::begin() {
  picture_ = realmPictureOf(story_.config->InfluenceMap);
  if (!picture_) return;
  roads_ = getChartRoads(story_);
  listen();
  wash();
  lookAt(homeOf(story_.player()));
  choose(chosen_);
}

// ---- what it shows

void RealmChart::toggle(ChartLayer layer) {
  layers_.flip(static_cast<std::size_t>(layer));
  // These layers are part of the land's own sheet, the others are marks. mark() runs for each of
  // them, since the event marks also depend on the holders' layer.
  if (isOneOf(layer, {ChartLayer::holders, ChartLayer::provinces, ChartLayer::roads})) wash();
  mark();
}

void RealmChart::choose(Influence faction) {
  // The view moves only for another faction; choosing the same one again leaves it where it was
  // dragged.
  const bool isAnother = std::exchange(chosen_, faction) != faction;
  SheetDesign::Dyes dyes;
  if (faction)
    for (City city : getInfluenceCity(faction, Look::mainCity))
      dyes[city->ID.text()] = {faction->ID.text(), art::rgb(highlight)};
  lit_.clear();
  if (faction) lit_.order({.hasLand = false, .coats = {dyes}});
  // The blinking starts with the lit half. The stored lit tiles may still show the lands of the
  // faction chosen before, so repaint() drops them.
  isLit_ = bool(faction);
  if (picture_ && faction && isAnother) lookAt(homeOf(faction));
  repaint();
  mark();
}

void RealmChart::wash() {
  const art::Colour white = art::rgb(0xFFFFFF);
  const bool showsHolders = shows(ChartLayer::holders);
  // Each city's land gets a group and a colour. A province's colour is picked by its number modulo
  // the seven dyes: number 9 gives 9 % 7 = 2, the third. With neither layer on, the design has no
  // coats.
  SheetDesign::Dyes byHolder, byProvince;
  for (City city : getAllCity(story_, Look::mainCity)) {
    if (const Influence holder = city.influence(); showsHolders && holder->isShow > 0)
      byHolder[city->ID.text()] = {holder->ID.text(), art::mix(art::rgb(colourOf(holder)), white, .2)};
    // Over the holders' colours only their borders are wanted.
    if (const Id province = getCityAreaID(city); shows(ChartLayer::provinces))
      byProvince[city->ID.text()] = {
          province.text(), showsHolders ? white : art::rgb(provinceDyes[province.number() % std::ssize(provinceDyes)])};
  }
  SheetDesign design;
  for (const SheetDesign::Dyes& dyes : {byHolder, byProvince})
    if (!dyes.empty()) design.coats.push_back(dyes);
  if (shows(ChartLayer::roads)) design.roads = roads_;
  land_.order(std::move(design));
}

void RealmChart::mark() {
  if (!picture_) return;
  // put() leaves the marks without places, so look() has to follow it.
  marks_.put(story_, *picture_, chosen_ ? chosen_ : story_.player(), [this](ChartLayer layer) { return shows(layer); });
  marks_.look(corner_, unitsAPoint(), own());
}

void RealmChart::repaint() {
  tiles_.clear();
  if (stage()) stage()->changed = true;
}

void RealmChart::frame() {
  for (ChartSheet* sheet : {&land_, &lit_})
    if (sheet->arrive(stage()->painter, picture_)) repaint();
}

// ---- where it looks

double RealmChart::zoom() const {
  // The zoom at which the picture just fills the screen both ways: if the width asks for .4 and
  // the height for .3, it is .4. It is applied last, so on a very large screen it may exceed
  // closest. picture_ must be there.
  const double covering = art::RealmMap::kPointsADot * std::max(w / picture_->whole.w, h / picture_->whole.h);
  return isFull_ ? covering : std::max(covering, std::min(closest, zoom_));
}

double RealmChart::unitsAPoint() const { return zoom() / art::RealmMap::kPointsADot; }

P RealmChart::pointAt(double pixelX, double pixelY) const {
  const Box at = fromStage({pixelX, pixelY});
  return corner_ + P{at.x, at.y} * (1 / unitsAPoint());
}

City RealmChart::cityAt(P point) const { return story_.cities[Id(picture_->districts.cityAt(point))]; }

// The middle of the box around all the faction's lands, which may itself lie outside them. Without
// lands it is the position getMapPosition() gives.
P RealmChart::homeOf(Influence faction) const {
  std::vector<std::string> lands;
  if (faction)
    for (City city : getInfluenceCity(faction, Look::mainCity)) lands.push_back(city->ID.text());
  if (const auto bounds = picture_->districts.boundsOf(lands)) return (bounds->corner + bounds->opposite) * .5;
  const MapPoint seen = getMapPosition();
  return {seen.x, seen.y};
}

// Needs both picture_ and the stage. The tiles are kept, as they do not depend on corner_.
void RealmChart::lookAt(P middle) {
  const Box seen = picture_->framed(middle, w / unitsAPoint(), w / h);
  corner_ = {seen.x, seen.y};
  marks_.look(corner_, unitsAPoint(), own());
  stage()->changed = true;
}

void RealmChart::resize(double width, double height) {
  if (width == w && height == h) return;
  // Worked out before w and h change, since the scale depends on both; afterwards the same map
  // point is in the middle again.
  const P middle = picture_ ? corner_ + P{w, h} * (.5 / unitsAPoint()) : P{};
  w = width;
  h = height;
  if (picture_) lookAt(middle);
}

void RealmChart::setFull(bool isFull) {
  isFull_ = isFull;
  // Leaving the full view goes to the player's home, not back to where the chart looked before.
  if (picture_) lookAt(isFull ? P{picture_->whole.middleX(), picture_->whole.middleY()} : homeOf(story_.player()));
}

void RealmChart::zoomAround(const Event& at, double wanted) {
  if (isFull_) return;
  // Keeps the map point under the pointer in its place. With the corner at 100, the pointer at 200
  // and one unit a point, it is 300; at two units the pointer would show 200, so the corner moves
  // by 100 to 200. Half a screen is added because lookAt() wants the middle.
  const P held = pointAt(at.x, at.y);
  zoom_ = wanted;
  // Stores the zoom as limited, so that turning on past a limit need not be undone before the way
  // back takes effect.
  zoom_ = zoom();
  lookAt(corner_ + held - pointAt(at.x, at.y) + P{w, h} * (.5 / unitsAPoint()));
}

void RealmChart::listen() {
  on(On::frame, [this](Event&) { frame(); });
  // Without a chosen faction it stays unlit. No tiles are dropped, as each is stored under its lit
  // state and both sets can be kept.
  stage()->clock.every(*this, blinkEvery, [this] { isLit_ = chosen_ && !isLit_; });
  on(On::press, [this](Event& down) { grabbed_ = pointAt(down.x, down.y); });
  // Heard from the whole stage, so that a drag also ends when the button is let go outside the
  // chart.
  overhear(*stage(), On::release, [this](Event&) { grabbed_.reset(); });
  on(On::move, [this](Event& to) {
    // Brings the grabbed map point back under the pointer, by the same sum as in zoomAround(). No
    // city is reported while dragging.
    if (grabbed_) lookAt(corner_ + *grabbed_ - pointAt(to.x, to.y) + P{w, h} * (.5 / unitsAPoint()));
    else cityPointed(cityAt(pointAt(to.x, to.y)));
  });
  on(On::wheel, [this](Event& turn) { zoomAround(turn, zoom() + zoomANotch * turn.wheel); });
  on(On::pinch, [this](Event& pinch) { zoomAround(pinch, zoom() * pinch.factor); });
  on(On::click, [this](Event& up) {
    if (!up.tap()) return;
    // Armies come first, since their banners lie over the land of some city.
    if (const Army army = story_.armies[marks_.armyAt(up.x, up.y)]) return armyTapped(army);
    if (const City city = cityAt(pointAt(up.x, up.y)); city && shows(ChartLayer::holders)) cityTapped(city);
  });
}

// ---- drawing

// Many lie on one strip: one by one, their memory would take longer to come than they to be painted.
stage::Surface RealmChart::newTile() {
  constexpr int tilesAStrip = 64;
  // Every 64th tile starts a new strip: the 71st has place 6 and begins at pixel row 768. A tile
  // only borrows its dots, so its deleter holds a share of the strip, which lives until the last
  // of its tiles is gone.
  const int place = tilesMade_++ % tilesAStrip;
  if (place == 0) strip_ = stage::own(stage::newSurface(CAIRO_FORMAT_RGB24, tileSide, tileSide * tilesAStrip));
  auto* dots = reinterpret_cast<unsigned char*>(stage::pixelRow(strip_.get(), place * tileSide));
  const int stride = cairo_image_surface_get_stride(strip_.get());
  return {cairo_image_surface_create_for_data(dots, CAIRO_FORMAT_RGB24, tileSide, tileSide, stride),
          [strip = strip_](cairo_surface_t* tile) { cairo_surface_destroy(tile); }};
}

stage::Surface RealmChart::paintTile(P corner, double dotsAPoint) {
  const stage::Surface tile = newTile();
  cairo_t* cr = cairo_create(tile.get());
  // Scaling comes before the shift, so that corner can be given in map points.
  cairo_scale(cr, dotsAPoint, dotsAPoint);
  cairo_translate(cr, -corner.x, -corner.y);
  layOver(cr, land_.surface(), picture_->whole);
  if (isLit_ && lit_.surface() && shows(ChartLayer::holders)) layOver(cr, lit_.surface(), picture_->whole);
  cairo_destroy(cr);
  return tile;
}

void RealmChart::paint(stage::Painter& painter, const stage::View& view) {
  const Box pixels = view.pixels(own());
  if (!land_.surface()) return painter.fill(pixels, silk, view);
  const double dotsAPoint = unitsAPoint() * view.scaleX;
  // On a screen of 1920 by 1080 the limit is passed at 633 tiles. They are dropped before the
  // loop, so none goes while it is being painted.
  const bool isHoarding = static_cast<double>(tiles_.size()) * tileSide * tileSide > screensKept * pixels.w * pixels.h;
  if (std::exchange(tilesFor_, dotsAPoint) != dotsAPoint || isHoarding) tiles_.clear();
  // Rounded to whole dots, so that tiles are copied dot for dot. An origin of 300 starts with
  // column 2, whose left edge at 256 is placed 44 dots left of the view.
  const P origin{std::round(corner_.x * dotsAPoint), std::round(corner_.y * dotsAPoint)};
  for (int row = int(origin.y) / tileSide; row * tileSide < origin.y + pixels.h; ++row)
    for (int column = int(origin.x) / tileSide; column * tileSide < origin.x + pixels.w; ++column) {
      const P dots{1. * column * tileSide, 1. * row * tileSide};
      stage::Surface& tile = tiles_[{column, row, isLit_}];
      if (!tile) tile = paintTile(dots * (1 / dotsAPoint), dotsAPoint);
      stage::View place = view;
      place.x += dots.x - origin.x;
      place.y += dots.y - origin.y;
      painter.surface(tile.get(), place);
    }
}
