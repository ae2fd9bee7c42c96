#include "screens/overview/chart.hpp"

#include "realm/city/region.hpp"
#include "realm/faction/faction.hpp"
#include "screens/map/map.hpp"
#include "screens/map/markers/looks.hpp"
#include "stage/painter.hpp"
#include "stage/stage.hpp"
#include "store/cities.hpp"

using art::P;
using stage::Box;
using stage::Event;
using stage::On;

namespace {

constexpr double closest = 2, zoomANotch = .1, blinkEvery = 1000;
constexpr int tileSide = 256;
constexpr std::size_t mostTiles = 160;
constexpr double paling = .36;  // of the land, so that ink can be read on it
constexpr unsigned silk = 0xD9C9A3, paper = 0xFFF6E0, highlight = 0xFFE9A8, roadInk = 0x5A3A1E;
constexpr unsigned provinceDyes[] = {0xE3B26B, 0x8FBF9F, 0xD98F86, 0x8FAED0, 0xC9C47A, 0xB79AC6, 0x7FC0BE};

// Over the whole map, whatever the picture's size.
void lay(cairo_t* cr, cairo_surface_t* picture, const Box& whole) {
  if (!picture) return;
  const double pointsADot = whole.w / cairo_image_surface_get_width(picture);
  cairo_save(cr);
  cairo_scale(cr, pointsADot, pointsADot);
  cairo_set_source_surface(cr, picture, 0, 0);
  cairo_pattern_set_filter(cairo_get_source(cr), CAIRO_FILTER_BILINEAR);
  cairo_pattern_set_extend(cairo_get_source(cr), CAIRO_EXTEND_PAD);
  cairo_paint(cr);
  cairo_restore(cr);
}

void drawRoads(cairo_t* cr, const std::vector<ChartRoad>& roads, const Box& part) {
  constexpr double width = 11;  // map points
  for (const ChartRoad& road : roads) {
    if (road.bounds.cut(part).empty()) continue;
    cairo_new_sub_path(cr);
    for (MapPoint bend : road.bends) cairo_line_to(cr, bend.x, bend.y);
  }
  stage::setSource(cr, roadInk, .3);
  cairo_set_line_width(cr, width);
  cairo_stroke(cr);
}

}  // namespace

RealmChart::RealmChart(const StoryInfo& story) : story_(story), marks_(make<ChartMarks>()) {
  using enum ChartLayer;
  mouseChildren = false;
  for (ChartLayer layer : {holders, flags, events, cityNames, districtNames, roads})
    layers_.set(static_cast<std::size_t>(layer));
  once(On::added, [this](Event&) { whenRealmPictureIsRead(*this, story_.config->InfluenceMap, [this] { begin(); }); });
}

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
  if (layer == ChartLayer::holders || layer == ChartLayer::provinces) wash();
  repaint();
  mark();
}

void RealmChart::choose(Influence faction) {
  const bool isAnother = std::exchange(chosen_, faction) != faction;
  Wash::Dyes dyes;
  if (faction)
    for (City city : getInfluenceCity(faction, Look::mainCity))
      dyes[city->ID.text()] = {faction->ID.text(), art::rgb(highlight)};
  lit_.order(std::move(dyes));
  isLit_ = bool(faction);
  if (picture_ && faction && isAnother) lookAt(homeOf(faction));
  repaint();
  mark();
}

void RealmChart::wash() {
  const art::Colour white = art::rgb(0xFFFFFF);
  const bool showsHolders = shows(ChartLayer::holders);
  Wash::Dyes byHolder, byProvince;
  for (City city : getAllCity(story_, Look::mainCity)) {
    if (const Influence holder = city.influence(); showsHolders && holder->isShow > 0)
      byHolder[city->ID.text()] = {holder->ID.text(), art::mix(art::rgb(colourOf(holder)), white, .2)};
    // Over the holders' colours only their borders are wanted.
    if (const Id province = getCityAreaID(city); shows(ChartLayer::provinces))
      byProvince[city->ID.text()] = {
          province.text(), showsHolders ? white : art::rgb(provinceDyes[province.number() % std::ssize(provinceDyes)])};
  }
  holders_.order(std::move(byHolder));
  provinces_.order(std::move(byProvince));
}

void RealmChart::mark() {
  if (!picture_) return;
  marks_.put(story_, *picture_, chosen_ ? chosen_ : story_.player(), [this](ChartLayer layer) { return shows(layer); });
  marks_.look(corner_, unitsAPoint(), own());
}

void RealmChart::repaint() {
  tiles_.clear();
  if (stage()) stage()->changed = true;
}

void RealmChart::frame() {
  for (Wash* coat : {&holders_, &provinces_, &lit_})
    if (coat->arrive(stage()->painter, picture_)) repaint();
}

// ---- where it looks

double RealmChart::zoom() const {
  const double covering = art::RealmMap::kPointsADot * std::max(w / picture_->whole.w, h / picture_->whole.h);
  return isFull_ ? covering : std::max(covering, std::min(closest, zoom_));
}

double RealmChart::unitsAPoint() const { return zoom() / art::RealmMap::kPointsADot; }

P RealmChart::pointAt(double pixelX, double pixelY) const {
  fromStage(pixelX, pixelY);
  return corner_ + P{pixelX, pixelY} * (1 / unitsAPoint());
}

City RealmChart::cityAt(P point) const { return story_.cities[Id(picture_->districts.cityAt(point))]; }

P RealmChart::homeOf(Influence faction) const {
  std::vector<std::string> lands;
  if (faction)
    for (City city : getInfluenceCity(faction, Look::mainCity)) lands.push_back(city->ID.text());
  if (const auto bounds = picture_->districts.boundsOf(lands)) return (bounds->corner + bounds->opposite) * .5;
  const MapPoint seen = getMapPosition();
  return {seen.x, seen.y};
}

void RealmChart::lookAt(P middle) {
  const Box seen = picture_->framed(middle, w / unitsAPoint(), w / h);
  corner_ = {seen.x, seen.y};
  marks_.look(corner_, unitsAPoint(), own());
  stage()->changed = true;
}

void RealmChart::resize(double width, double height) {
  if (width == w && height == h) return;
  const P middle = picture_ ? corner_ + P{w, h} * (.5 / unitsAPoint()) : P{};
  w = width;
  h = height;
  if (picture_) lookAt(middle);
}

void RealmChart::setFull(bool isFull) {
  isFull_ = isFull;
  if (picture_) lookAt(isFull ? P{picture_->whole.middleX(), picture_->whole.middleY()} : homeOf(story_.player()));
}

void RealmChart::zoomAround(const Event& at, double wanted) {
  if (isFull_) return;
  const P held = pointAt(at.x, at.y);
  zoom_ = wanted;
  zoom_ = zoom();
  lookAt(corner_ + held - pointAt(at.x, at.y) + P{w, h} * (.5 / unitsAPoint()));
}

void RealmChart::listen() {
  on(On::frame, [this](Event&) { frame(); });
  stage()->clock.every(*this, blinkEvery, [this] { isLit_ = chosen_ && !isLit_; });
  on(On::press, [this](Event& down) { grabbed_ = pointAt(down.x, down.y); });
  overhear(*stage(), On::release, [this](Event&) { grabbed_.reset(); });
  on(On::move, [this](Event& to) {
    if (grabbed_) lookAt(corner_ + *grabbed_ - pointAt(to.x, to.y) + P{w, h} * (.5 / unitsAPoint()));
    else cityPointed(cityAt(pointAt(to.x, to.y)));
  });
  on(On::wheel, [this](Event& turn) { zoomAround(turn, zoom() + zoomANotch * turn.wheel); });
  on(On::pinch, [this](Event& pinch) { zoomAround(pinch, zoom() * pinch.factor); });
  on(On::click, [this](Event& up) {
    if (!up.tap()) return;
    if (const Army army = story_.armies[marks_.armyAt(up.x, up.y)]) return armyTapped(army);
    if (const City city = cityAt(pointAt(up.x, up.y)); city && shows(ChartLayer::holders)) cityTapped(city);
  });
}

// ---- drawing

stage::Surface RealmChart::paintTile(P corner, double dotsAPoint) const {
  const stage::Surface tile = stage::own(stage::newSurface(CAIRO_FORMAT_RGB24, tileSide, tileSide));
  cairo_t* cr = cairo_create(tile.get());
  cairo_scale(cr, dotsAPoint, dotsAPoint);
  cairo_translate(cr, -corner.x, -corner.y);
  lay(cr, picture_->land.get(), picture_->whole);
  stage::setSource(cr, paper, paling);
  cairo_paint(cr);
  cairo_set_operator(cr, CAIRO_OPERATOR_MULTIPLY);  // like dye in silk: hills and rivers stay sharp
  lay(cr, holders_.surface(), picture_->whole);
  lay(cr, provinces_.surface(), picture_->whole);
  cairo_set_operator(cr, CAIRO_OPERATOR_OVER);
  if (isLit_ && shows(ChartLayer::holders)) lay(cr, lit_.surface(), picture_->whole);
  if (shows(ChartLayer::roads))
    drawRoads(cr, roads_, {corner.x, corner.y, tileSide / dotsAPoint, tileSide / dotsAPoint});
  cairo_destroy(cr);
  return tile;
}

void RealmChart::paint(stage::Painter& painter, const stage::View& view) {
  const Box pixels = view.pixels(own());
  if (!picture_) return painter.fill(pixels, silk, view);
  const double dotsAPoint = unitsAPoint() * view.scaleX;
  if (std::exchange(tilesFor_, dotsAPoint) != dotsAPoint || tiles_.size() > mostTiles * pixels.w / 1000) tiles_.clear();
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
