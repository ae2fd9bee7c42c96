#include "toolkit/realm_map/realm_picture.hpp"

#include <mutex>
#include <utility>

#include "base/log.hpp"
#include "stage/painter.hpp"
#include "stage/stage.hpp"

using stage::Box;

namespace {

std::shared_ptr<const RealmPicture> read(const std::string& name) {
  const stage::Surface land = name.empty() ? nullptr : stage::own(stage::loadPicture(name));
  if (!land) return nullptr;
  const Box dots = stage::boxOf(land.get());
  const Box whole{0, 0, dots.w * art::RealmMap::kPointsADot, dots.h * art::RealmMap::kPointsADot};
  try {
    return std::make_shared<const RealmPicture>(RealmPicture{land, whole, art::RealmMap(stage::findPicture(name))});
  } catch (const std::exception& failure) {
    Log(failure.what());
    return nullptr;
  }
}

}  // namespace

void layOver(cairo_t* cr, cairo_surface_t* picture, const Box& part) {
  const double pointsADot = part.w / cairo_image_surface_get_width(picture);
  cairo_save(cr);
  cairo_translate(cr, part.x, part.y);
  cairo_scale(cr, pointsADot, pointsADot);
  cairo_set_source_surface(cr, picture, 0, 0);
  cairo_pattern_set_filter(cairo_get_source(cr), CAIRO_FILTER_BILINEAR);
  cairo_pattern_set_extend(cairo_get_source(cr), CAIRO_EXTEND_PAD);
  cairo_paint(cr);
  cairo_restore(cr);
}

cairo_surface_t* RealmPicture::washed(const Box& part, int width, const DyeOf& dyeOf) const {
  constexpr int finer = 2;  // halved again, so that borders are smooth
  const art::Picture washes =
      districts.washes({{part.x, part.y}, {part.x + part.w, part.y + part.h}}, finer * width, dyeOf);
  cairo_surface_t* sheet = stage::newSurface(CAIRO_FORMAT_RGB24, width, washes.height() / finer + 1);
  cairo_t* cr = cairo_create(sheet);
  cairo_scale(cr, width / part.w, width / part.w);
  cairo_translate(cr, -part.x, -part.y);
  layOver(cr, land.get(), whole);
  cairo_set_operator(cr, CAIRO_OPERATOR_MULTIPLY);  // like dye in silk: hills and rivers stay sharp
  layOver(cr, washes.surface, part);
  cairo_destroy(cr);
  return sheet;
}

Box RealmPicture::framed(art::P middle, double across, double aspect) const {
  const double wide = std::min({across, whole.w, whole.h * aspect});
  const double high = std::min(wide / aspect, whole.h);
  return {std::clamp(middle.x - wide / 2, 0., whole.w - wide), std::clamp(middle.y - high / 2, 0., whole.h - high),
          wide, high};
}

std::shared_ptr<const RealmPicture> realmPictureOf(const std::string& name) {
  static std::mutex lock;
  static std::string lastName;
  static std::shared_ptr<const RealmPicture> last;
  const std::lock_guard guard(lock);
  if (std::exchange(lastName, name) != name) last = read(name);
  return last;
}

void whenRealmPictureIsRead(stage::Node& owner, const std::string& name, std::function<void()> done) {
  const auto work = [name]() -> cairo_surface_t* {
    realmPictureOf(name);
    return nullptr;
  };
  if (!owner.stage()) return;
  const bool isRead = owner.stage()->painter.prepare("realm picture " + name, work);
  owner.stage()->clock.later(owner, [&owner, name, isRead, done = std::move(done)] {
    isRead ? done() : whenRealmPictureIsRead(owner, name, done);
  });
}
