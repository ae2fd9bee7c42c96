#include "screens/city/city_painting.hpp"

#include <cmath>

#include "realm/affairs/governing/buildings.hpp"
#include "realm/world/city/place.hpp"
#include "stage/painter.hpp"
#include "stage/stage.hpp"
#include "store/story.hpp"
#include "toolkit/pictures/album.hpp"
#include "toolkit/pictures/looks.hpp"

namespace places = art::places;

namespace {

constexpr double fadeMs = 300;

places::Walls wallsOf(double strength) {
  constexpr double ofEarth = 100, ofBrick = 300, great = 800;
  if (strength > great) return places::Walls::great;
  if (strength > ofBrick) return places::Walls::brick;
  return strength > ofEarth ? places::Walls::earth : places::Walls::none;
}

// A plain hall stands for what has no drawing, or one too large for its ward.
std::string drawingOf(Id look, const places::Ward& ward) {
  const places::Building* building = places::findBuilding(look.text());
  return building && building->large == (ward.kind == "palace") ? look.text() : plainHall;
}

std::string nameOf(const places::Layout& plan, const places::City& scene) {
  std::string name =
      fmt::format("city {} {} {} {} {} {} {} {}{} {},{},{} {}", plan.name, scene.seed, scene.level, int(scene.walls),
                  int(scene.site), scene.weather.season, scene.weather.night, scene.flagged, scene.flagName,
                  scene.flag.r, scene.flag.g, scene.flag.b, scene.flagInk.g);
  for (const auto& [ward, look] : scene.built) name += fmt::format(" {}:{}", ward, look);
  for (int ward : scene.openPlots) name += fmt::format(" {}", ward);
  return name;
}

}  // namespace

places::City sceneOf(City city, const std::vector<CitySite>& sites) {
  const places::View& kind = getCityViewKind(city);
  places::City scene = kind.city;
  scene.level = std::max(3, getCityLevelValue(city));
  if (scene.walls != places::Walls::none) scene.walls = wallsOf(city->ChengFang);
  scene.weather.season = std::max(0, city.story().date().season() - 1);
  scene.flagged = bool(city.influence());
  scene.flag = art::rgb(colourOf(city.influence()));
  scene.flagInk = art::rgb(textColourOf(city.influence()));
  scene.flagName = city.influence()->FlagName;
  for (const CitySite& site : sites) {
    if (site.ward < 0) continue;
    const places::Ward& ward = kind.layout->wards[site.ward];
    // People live on a slot until it is built on: a city of empty lots would look deserted.
    const bool isAmongFields = ward.fromLevel > scene.level && hasGrownFor(city, site.look);
    if (site.isBuilt()) scene.built[site.ward] = drawingOf(site.look, ward);
    else if (site.place || isAmongFields) scene.openPlots.insert(site.ward);
  }
  return scene;
}

std::string CityPainting::Print::key() const { return fmt::format("{} @{}", name, pixels); }

cairo_surface_t* CityPainting::Print::operator()() const {
  return release(places::paint(*plan, scene, places::Part::all, (pixels + .5) / places::kViewWidth));
}

CityPainting::CityPainting(double width) : Piece(width, width * places::kViewHeight / places::kViewWidth) {
  mouseEnabled = false;
  on(stage::On::frame, [this](stage::Event&) {
    if (before_ || (shown_ && fadedIn() < 1)) stage()->changed = true;
    if (fadedIn() >= 1) before_.reset();
  });
}

void CityPainting::show(const places::Layout& plan, places::City scene) {
  std::string name = nameOf(plan, scene);
  wanted_ = Print{&plan, std::move(scene), std::move(name)};
}

void CityPainting::expect(const places::Layout& plan, places::City scene) {
  std::string name = nameOf(plan, scene);
  expected_ = Print{&plan, std::move(scene), std::move(name)};
}

void CityPainting::clear() {
  wanted_.reset();
  shown_.reset();
  before_.reset();
}

double CityPainting::fadedIn() const {
  return stage()->waits ? 1 : std::min(1., (stage()->clock.now() - shownSince_) / fadeMs);
}

// One at a time: who steps quickly through his cities must not keep all workers from the other pictures.
void CityPainting::fetch(stage::Painter& painter, int pixels) {
  wanted_->pixels = pixels;
  if (shown_ && shown_->key() == wanted_->key()) return fetchAhead(painter, pixels);
  if (coming_ && !painter.prepare(coming_->key(), *coming_)) return;
  const bool wasAwaited = std::exchange(coming_, wanted_).has_value();
  if (!painter.prepare(wanted_->key(), *wanted_)) return;
  before_ = std::exchange(shown_, std::exchange(coming_, {}));
  shownSince_ = stage()->clock.now() - (wasAwaited ? 0 : fadeMs);
}

void CityPainting::fetchAhead(stage::Painter& painter, int pixels) {
  if (!expected_ || stage()->waits) return;  // a stage that waits for its pictures would gain nothing
  if (ahead_ && !painter.prepare(ahead_->key(), *ahead_)) return;
  ahead_ = std::exchange(expected_, {});
  ahead_->pixels = pixels;
  painter.prepare(ahead_->key(), *ahead_);
}

void CityPainting::paint(stage::Painter& painter, const stage::View& view) {
  if (!wanted_) return;
  const int pixels = int(std::ceil(w * view.scaleX));
  fetch(painter, pixels);
  const auto draw = [&](const std::optional<Print>& print, double opacity) {
    if (print && print->pixels == pixels && painter.prepare(print->key(), *print))
      painter.kept(print->key(), *print, view.faded(opacity));
  };
  draw(before_, 1);
  draw(shown_, fadedIn());
}
