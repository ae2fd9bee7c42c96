#include "screens/city/city_view.hpp"

#include "base/text.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/faction/resources.hpp"
#include "screens/city/building.hpp"
#include "stage/painter.hpp"
#include "stage/put.hpp"
#include "stage/stage.hpp"
#include "stage/theme.hpp"
#include "stage/utf8.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/tip.hpp"

using namespace stage;
namespace places = art::places;

namespace {

constexpr double dayMs = 10000, duskSeconds = 3;

// Of the cities that are laid out round plots, only the best guarded keep their gates open after dark.
bool hasNights(City city) {
  constexpr double safeAtNight = 800;
  return isAnyLook(city, {Look::pass, Look::port, Look::plainCity, Look::townOrVillage}) ||
         city->ChengFang >= safeAtNight;
}

// The ground of one site: outlined under the pointer, with the shadow of what might stand there.
class SiteButton : public Button {
 public:
  SiteButton(const places::Ward& ward, double scale) : Button("figure"), scale_(scale) {
    const bool isLarge = ward.kind == "palace";
    const double half = (isLarge ? places::kPalaceWidth : places::kPlotWidth) / 2;
    const double depth = isLarge ? places::kPalaceDepth : places::kPlotDepth;
    const art::P slot = places::slotOf(ward);
    const auto inView = [&](double east, double north) { return places::inView(slot + art::P{east, north}) * scale; };
    const art::P middle = inView(0, depth / 2);
    w = (2 * half + 32) * scale;
    h = (depth * .57 + 46) * scale;
    x = middle.x - w / 2;
    y = middle.y - h / 2;
    const art::P corner{x, y};
    foot_ = inView(0, 0) - corner;
    ground_ = {inView(-half, 0) - corner, inView(half, 0) - corner, inView(half, depth) - corner,
               inView(-half, depth) - corner};
    on(On::over, [this](Event&) { light(true); });
    on(On::out, [this](Event&) { light(false); });
  }

  void foreshadow(Id look) {
    const places::Building* building = places::findBuilding(look.text());
    if (!building || building->large != isMatchCityLook(look, Look::palace)) return;
    const Box sheet = getBuildingSheet(*building);
    shadow_ = std::make_shared<Picture>("layouts/attached/" + look.text(), sheet.w * scale_, sheet.h * scale_);
    shadow_->x = foot_.x + sheet.x * scale_;
    shadow_->y = foot_.y + sheet.y * scale_;
    shadow_->alpha = .85;
    shadow_->mouseEnabled = false;
  }

  // Where its name stands: before the door of a building, else in the middle of the free ground.
  art::P plateAt(bool isBuilt) const { return isBuilt ? foot_ + art::P{0, 12} : art::P{w / 2, h / 2}; }
  Node* plate = nullptr;

  void paint(Painter& painter, const View& view) override {
    if (!isLit_ && !(stage()->byKeys && stage()->focused() == this)) return;
    const auto outline = [this](cairo_t* cr) {
      for (const art::P& corner : ground_) cairo_line_to(cr, corner.x, corner.y);
      cairo_close_path(cr);
    };
    painter.shape(outline, theme::gaugeGround, 0, view.faded(.25));
    painter.shape(outline, theme::ink, 6, view.faded(.35));
    painter.shape(outline, theme::gaugeGround, 3, view);
  }

 private:
  void light(bool isLit) {
    isLit_ = isLit;
    if (!shadow_) return;
    isLit ? addChild(shadow_) : shadow_->remove();
    if (plate) plate->alpha = isLit ? 0 : 1;
  }

  double scale_;
  art::P foot_;
  std::array<art::P, 4> ground_;
  Ref shadow_;
  bool isLit_ = false;
};

struct PlateLook {
  unsigned ground, ink;
  double opacity;
  const char* sign;
};
constexpr PlateLook standing{0xF3E7CE, theme::ink, .8, ""}, ready{0xA8382A, 0xFDF0D2, .84, "add"},
    wanting{0x2A1813, theme::pale, .62, "add"}, locked{0x2A1813, theme::pale, .4, "lock"};

Node& putPlate(Node& on, art::P middle, const std::string& name, const PlateLook& look) {
  constexpr double height = 34, letter = 26, signSize = 18, air = 8;
  const double signWidth = *look.sign ? signSize + (name.empty() ? 0 : 4) : 0;
  const double width = 2 * air + signWidth + letter * double(utf8::length(name));
  Node& plate = on.add(std::make_shared<Node>(), middle.x - width / 2, middle.y - height / 2);
  const Put put(plate);
  Shape& ground = put.rect({0, 0, width, height}, look.ground, look.opacity);
  ground.kind = Shape::round;
  ground.radius = name.empty() ? height / 2 : 5;
  if (*look.sign) put.icon(air, (height - signSize) / 2, signSize, look.sign, look.ink);
  put.text({signWidth, 0, width - signWidth, height}, name, {.font = "small", .colour = look.ink, .size = letter});
  return plate;
}

// The sign on the plate already says that a plot is free, and long plates would hide the city.
std::string shortNameOf(City city, const CitySite& site) { return ReplaceAll(getSiteName(city, site), "空地", ""); }

const PlateLook& plateLookOf(SiteState state) {
  switch (state) {
    case SiteState::standing: return standing;
    case SiteState::ready: return ready;
    case SiteState::wanting: return wanting;
    case SiteState::locked: break;
  }
  return locked;
}

}  // namespace

CityView::CityView(double w, double h) : Holder(w, h) {
  constexpr double cutFromSky = .2;
  const double whole = w * places::kViewHeight / places::kViewWidth;
  sheet_ = &add(std::make_shared<Node>(), 0, (h - whole) * cutFromSky);
  sheet_->mask = Box{0, 0, w, h};
  sheet_->make<Shape>(Shape::box, w, whole, 0xE7D5AC);
  standIn_ = &sheet_->make<Picture>("", w, whole);
  standIn_->alpha = .5;  // as if in mist: its season and its size are not this city's
  day_ = &sheet_->make<CityPainting>(w);
  night_ = &sheet_->make<CityPainting>(w);
  night_->alpha = 0;
  sites_ = &sheet_->make<Node>();
}

void CityView::show(City city, PlayedGame game) {
  if (std::exchange(shown_, city->ID) != city->ID) {
    day_->clear();
    night_->clear();
    rest();
  }
  standIn_->file = getCityViewPath(city);
  const std::vector<CitySite> sites = getCitySites(city);
  const places::Layout& plan = *getCityViewKind(city).layout;
  places::City scene = sceneOf(city, sites);
  day_->show(plan, scene);
  scene.weather.night = true;
  night_->show(plan, std::move(scene));

  night_->visible = hasNights(city);
  if (!night_->visible) rest();
  else if (!timer_) awaitTurnOfDay();
  sites_->removeAll();
  if (isShowBuilding) putSites(city, sites, game);
}

void CityView::putSites(City city, const std::vector<CitySite>& sites, PlayedGame game) {
  const places::Layout& plan = *getCityViewKind(city).layout;
  const Stock held = getInfluenceResource(city.influence());
  for (const CitySite& site : sites) {
    if (site.ward < 0 || (!site.isBuilt() && !isCity2Player(city))) continue;
    const SiteState state = getSiteState(city, site, held);
    const auto made = std::make_shared<SiteButton>(plan.wards[site.ward], w / places::kViewWidth);
    SiteButton& button = sites_->add(made, made->x, made->y);
    button.rename(site.place && !site.isBuilt() ? site.place->ID.text() : site.look.text());
    if (isCity2Player(city)) button.action = [city, site, game] { openCitySite(city, site, game); };
    if (!site.place) button.foreshadow(site.look);
    const std::string name = state == SiteState::locked ? "" : shortNameOf(city, site);
    button.plate = &putPlate(button, button.plateAt(site.isBuilt()), name, plateLookOf(state));
    addTip(
        button,
        [city, site] {
          return Tip{getSiteName(city, site), describeSite(city, site)};
        },
        120);
  }
}

void CityView::expect(City next) { day_->expect(*getCityViewKind(next).layout, sceneOf(next, getCitySites(next))); }

void CityView::rest() {
  if (!stage()) return;
  stage()->clock.drop(std::exchange(timer_, 0));
  stage()->clock.stop(*night_, &Node::alpha);
  night_->alpha = isNight_ ? 1 : 0;
}

void CityView::awaitTurnOfDay() {
  if (stage()) timer_ = stage()->clock.after(*this, dayMs, [this] { turnDay(); });
}

void CityView::turnDay() {
  isNight_ = !isNight_;
  stage()->clock.tween(*night_, &Node::alpha, isNight_ ? 1 : 0, duskSeconds, Ease::circInOut,
                       [this] { awaitTurnOfDay(); });
}

CityView& cityViewIn(Holder& holder) {
  for (const Ref& child : holder.children())
    if (auto* view = dynamic_cast<CityView*>(child.get())) return *view;
  return holder.make<CityView>(holder.w, holder.h);
}
