#include "screens/overview/sheet.hpp"

#include "stage/painter.hpp"

namespace {

constexpr int fineWidth = 2560, roughWidth = 1024;
constexpr double paling = .36;    // of the land, so that ink can be read on it
constexpr double roadWidth = 11;  // map points
constexpr unsigned paper = 0xFFF6E0, roadInk = 0x5A3A1E;

art::Picture washesOf(const RealmPicture& picture, const SheetDesign::Dyes& dyes, int width) {
  return picture.districts.washes({{0, 0}, {picture.whole.w, picture.whole.h}}, width, [&](const std::string& city) {
    const auto found = dyes.find(city);
    return found == dyes.end() ? art::RealmMap::Dye{} : found->second;
  });
}

void drawRoads(cairo_t* cr, const std::vector<ChartRoad>& roads) {
  for (const ChartRoad& road : roads) {
    cairo_new_sub_path(cr);
    for (MapPoint bend : road.bends) cairo_line_to(cr, bend.x, bend.y);
  }
  stage::setSource(cr, roadInk, .3);
  cairo_set_line_width(cr, roadWidth);
  cairo_stroke(cr);
}

stage::Surface paintSheet(const RealmPicture& picture, const SheetDesign& design, int width) {
  if (!design.hasLand) return stage::own(cairo_surface_reference(washesOf(picture, design.coats.at(0), width).surface));
  const double dotsAPoint = width / picture.whole.w;
  stage::Surface sheet = stage::own(stage::newSurface(CAIRO_FORMAT_RGB24, width, int(picture.whole.h * dotsAPoint)));
  cairo_t* cr = cairo_create(sheet.get());
  cairo_scale(cr, dotsAPoint, dotsAPoint);
  layOver(cr, picture.land.get(), picture.whole);
  stage::setSource(cr, paper, paling);
  cairo_paint(cr);
  cairo_set_operator(cr, CAIRO_OPERATOR_MULTIPLY);  // like dye in silk: hills and rivers stay sharp
  for (const SheetDesign::Dyes& dyes : design.coats) layOver(cr, washesOf(picture, dyes, width).surface, picture.whole);
  cairo_set_operator(cr, CAIRO_OPERATOR_OVER);
  drawRoads(cr, design.roads);
  cairo_destroy(cr);
  return sheet;
}

}  // namespace

void ChartSheet::order(SheetDesign design) {
  widthsToCome_ = design.hasLand ? std::vector{fineWidth, roughWidth} : std::vector{roughWidth};
  design_ = std::make_shared<const SheetDesign>(std::move(design));
  coming_ = nullptr;
}

bool ChartSheet::arrive(stage::Painter& painter, const std::shared_ptr<const RealmPicture>& picture) {
  if (widthsToCome_.empty()) return false;
  if (!coming_) {
    static int orders = 0;
    key_ = "chart sheet " + std::to_string(++orders);
    coming_ = std::make_shared<stage::Surface>();
  }
  const auto work = [picture, design = design_, width = widthsToCome_.back(), result = coming_]() -> cairo_surface_t* {
    *result = paintSheet(*picture, *design, width);
    return nullptr;
  };
  if (!painter.prepare(key_, work)) return false;
  surface_ = *std::exchange(coming_, nullptr);
  widthsToCome_.pop_back();
  arrive(painter, picture);
  return true;
}
