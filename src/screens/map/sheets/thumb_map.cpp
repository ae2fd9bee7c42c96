/*
 * Draws the whole land in small, with city dots, fog and the frame of the great map's view, and
 * slides this panel and the side bar in and out. Dots and fog are gathered when the picture is
 * built, so they stay as they were until fill() builds another; the frame reads the camera at each
 * paint. The side bar and the tab that brings it back are in sight by turns, as shown_ says. Taps
 * on the picture and the search for armies both end in moving the great map.
 */
#include "screens/map/sheets/thumb_map.hpp"

#include "base/lists.hpp"
#include "base/ranking.hpp"
#include "realm/affairs/map/fog.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/faction/faction.hpp"
#include "screens/map/map.hpp"
#include "screens/map/map_scene.hpp"
#include "screens/map/sheets/bar_buttons.hpp"
#include "stage/painter.hpp"
#include "store/story.hpp"
#include "toolkit/global/back.hpp"
#include "toolkit/global/global.hpp"

using stage::Box;
using stage::Holder;

namespace {

constexpr double panelWidth = 524, barWidth = 982, tabWidth = 120;
constexpr unsigned dark = 0x24140C, yellow = 0xFFFF2D, red = 0xFF0000;

// The cities in the colours of their lords, and the fog, as one picture: hundreds of nodes would cost more than the land.
class RealmInSmall : public stage::Piece {
 public:
  // Gathers all it needs of the cities and the fog here; only the land is still read later, by
  // reference, and must outlive the picture.
  RealmInSmall(const StoryInfo& story, const Land& land, double w, double h)
      : Piece(w, h), land_(land), hidden_(getMaskArea(story)) {
    mouseEnabled = false;
    for (City city : story.cities.all()) {
      if (!city.isMatchCityLook(Look::mainCity) || city->PositionX < 0) continue;
      const bool own = isCity2Player(city);
      // A foreign city under fog would betray itself by its dot. The player's own are shown
      // regardless.
      if (!own && isMasked(story, city.point())) continue;
      // The first match wins: a capital of the player's at war has a red rim, not a yellow one.
      const unsigned rim = !own                              ? dark
                           : city->EventID == cityEvent::war ? red
                           : isCapital2Area(city)            ? yellow
                                                             : 0xFFF6E0;
      dots_.push_back({city.point(), colourOf(city.influence()), rim, own});
    }
    // Foreign dots are drawn first, so that the player's own lie on top where they crowd.
    putFirst(dots_, [](const Dot& dot) { return !dot.own; });
  }

  void paint(stage::Painter& painter, const stage::View& view) override {
    // The picture is redrawn only for another scale, and otherwise just copied to the screen. As
    // scale_ starts at 0, the first paint draws it.
    if (view.scaleX != scale_) draw(scale_ = view.scaleX);
    painter.surface(picture_.get(), view);
  }

 private:
  struct Dot {
    MapPoint point;
    unsigned colour, rim;
    bool own;
  };

  void draw(double scale) {
    const double wide = w * scale, high = h * scale;
    // One pixel more than the whole part, so that a width of 300.5 gets 301 pixels and loses
    // nothing at the edge.
    picture_ = stage::own(stage::newSurface(CAIRO_FORMAT_ARGB32, int(wide) + 1, int(high) + 1));
    cairo_t* pen = cairo_create(picture_.get());
    drawFog(pen, wide, high);
    for (const Dot& dot : dots_) {
      const auto disc = [&](double radius, unsigned colour) {
        // Positions go from the land's measure to the picture's: x = 2000 on a land 8000 wide
        // falls at 100 on a picture 400 wide. Radii grow with the scale alone.
        cairo_arc(pen, dot.point.x / land_.width() * wide, dot.point.y / land_.height() * high, radius * scale, 0,
                  2 * M_PI);
        stage::setSource(pen, colour);
        cairo_fill(pen);
      };
      // Discs are laid over one another from large to small, which leaves rings: for an own city
      // .8 of dark, then 1.4 of rim around the lord's colour. A foreign one has no outer ring.
      if (dot.own) disc(5.4, dark);
      disc(dot.own ? 4.6 : 3.3, dot.rim);
      disc(dot.own ? 3.2 : 2.5, dot.colour);
    }
    cairo_destroy(pen);
  }

  // From a dot a tile, whose stretching makes its edges soft.
  void drawFog(cairo_t* pen, double wide, double high) const {
    if (hidden_.empty()) return;
    const stage::Surface fog = stage::own(stage::newSurface(CAIRO_FORMAT_ARGB32, land_.columns, land_.rows));
    // Tiles run row by row: with 50 columns, tile 123 is row 2, column 23. A hidden tile becomes
    // black at 60% opacity, any other fully transparent.
    for (int tile = 0; tile < std::ssize(hidden_); ++tile)
      stage::pixelRow(fog.get(), tile / land_.columns)[tile % land_.columns] = hidden_[size_t(tile)] ? 0x99000000 : 0;
    // The pixels were written past cairo, which has to be told before it uses the surface as a
    // source.
    cairo_surface_mark_dirty(fog.get());
    // The stretching must not reach the discs that are drawn next with the same pen, hence save
    // and restore around it.
    cairo_save(pen);
    cairo_scale(pen, wide / land_.columns, high / land_.rows);
    cairo_set_source_surface(pen, fog.get(), 0, 0);
    // Without this the outermost tiles would blend with the emptiness beyond the surface, and the
    // fog would thin out along the border.
    cairo_pattern_set_extend(cairo_get_source(pen), CAIRO_EXTEND_PAD);
    cairo_paint(pen);
    cairo_restore(pen);
  }

  const Land& land_;
  std::vector<bool> hidden_;
  std::vector<Dot> dots_;
  stage::Surface picture_;
  double scale_ = 0;
};

// What the great map shows. It takes the taps on the whole picture.
class ViewFrame : public stage::Piece {
 public:
  ViewFrame(const MapView& map, double w, double h) : Piece(w, h), map_(map) {
    on(stage::On::click, [this](stage::Event& event) {
      // The tap is turned into this piece's own units and then into the land's: a tap at a quarter
      // of the width centres on a quarter of the land.
      const stage::Box at = fromStage({event.x, event.y});
      setMapPosition3({at.x / this->w * map_.land().width(), at.y / this->h * map_.land().height()});
    });
  }

  void paint(stage::Painter& painter, const stage::View& view) override {
    const Box seen = map_.camera().seen();
    const double across = w / map_.land().width(), down = h / map_.land().height();
    const auto frame = [&](cairo_t* pen) {
      cairo_rectangle(pen, seen.x * across, seen.y * down, seen.w * across, seen.h * down);
    };
    // A faint filling, then a dark line of 4 and a bright one of 2 over it, which leaves a dark
    // edge of 1 on either side, visible on any ground.
    painter.shape(frame, 0xFFF0B0, 0, view.faded(.25));
    painter.shape(frame, dark, 4, view);
    painter.shape(frame, 0xFFF08A, 2, view);
  }

 private:
  const MapView& map_;
};

void switchGameHelp() {
  Member& settings = global().myMember;
  // Any lesson number but 0 becomes 0, and 0 becomes 1. Switching off at lesson 5 and on again
  // therefore starts from the first.
  settings.GameHelp = settings.GameHelp == 0;
  settings.saveShareObject();
}

}  // namespace

ThumbMapTool::ThumbMapTool(MapScene& scene, PlayedGame game)
    : Window({.layout = "map/thumbmap", .place = lowerSheet}), scene_(scene), game_(game), story_(game.story()) {
  // The resting places depend on the width of the stage, so they are set again at once, without a
  // slide.
  on(stage::On::resized, [this](stage::Event&) { slide(0); });
}

void ThumbMapTool::setMode(bool show) {
  shown_ = show;
  slide(.2);
}

// Moves three parts together, each to its place inside or outside, and fades it on the way. Before
// the layout is there it does nothing. With 0 seconds the values are also set directly, so that no
// frame shows the old place.
void ThumbMapTool::slide(double seconds) {
  if (!has("map")) return;
  const auto go = [&](const char* name, bool in, double inside, double outside) {
    Node& part = piece(name);
    for (auto [value, to] : {std::pair{&Node::x, in ? inside : outside}, {&Node::alpha, 1. * in}}) {
      if (seconds == 0) part.*value = to;
      stage()->clock.tween(part, value, to, seconds, stage::Ease::circIn);
    }
  };
  // On a stage 1920 wide the bar rests at 938 and the tab at 1800; out of sight both stand at
  // 1920, and the map at -524.
  const double right = stage()->unitsWide();
  go("map", shown_, 0, -panelWidth);
  go("showbar", shown_, right - barWidth, right);
  go("hidebar", !shown_, right - tabWidth, right);
}

void ThumbMapTool::fill() {
  fillMap();
  fillButtons();
}

void ThumbMapTool::opened() {
  picture("map.loader", story_.config->ThumbMapPath);
  auto& control = piece<Holder>("map.control");
  control.make<ViewFrame>(scene_.view(), control.w, control.h).rename("control_area");
  slide(0);
}

// Old dots go before the new picture comes, or each refill would stack one more on the last.
void ThumbMapTool::fillMap() {
  auto& cities = piece<Holder>("map.city");
  cities.removeAll();
  cities.make<RealmInSmall>(story_, scene_.view().land(), cities.w, cities.h);
}

// The shared key hides a bar that is shown. A hidden one comes back only while myActionStatus is
// unset; otherwise it stays hidden.
void ThumbMapTool::fillButtons() {
  // The two share a key, which reaches the one that is out of sight as well.
  for (const char* name : {"showbar.showbn", "hidebar.open"})
    button(name, [this] { setMode(!shown_ && !global().myActionStatus); });
  button("showbar.action", [] { askToEndTurn("主公，即将结束操作界面，是否执行？"); });
  for (const BarButton& one : sideBarButtons()) button(one.piece, [this, &one] { pressBarButton(one, game_); });
  button("map.original_size",
         [this] { scene_.view().setZoom(originalZoom(isMobile() ? 0 : global().myMember.WindowMode)); });
  button("map.find_army", [this] { findArmy(); });
  button("map.game_help", [this] {
    switchGameHelp();
    refill();
  }).alpha = global().myMember.GameHelp > 0 ? 1 : .4;
}

void ThumbMapTool::findArmy() {
  if (!story_.player()) return;
  const std::vector<Army> armies = filtered(getInfluenceArmy(story_.player(), {armyType::battle}), isOnMap);
  if (armies.empty()) return;
  // Goes round the armies by the id found last: with 4, 7 and 9, after 7 comes 9 and after 9 comes
  // 4. If the last one is no longer in the list, the search ends at its end, and the round starts
  // again from the front.
  const auto last = std::ranges::find(armies, nArmyID_, [](Army army) { return army->ID; });
  const Army next = armies.end() - last > 1 ? last[1] : armies.front();
  nArmyID_ = next->ID;
  setMapPosition3(next.point());
  scene_.flash(next.point());
}
