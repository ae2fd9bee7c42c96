#include "screens/map/canvas/land.hpp"

#include <csetjmp>
#include <cstdio>
// It needs FILE and size_t declared.
#include <jpeglib.h>

#include "stage/painter.hpp"

namespace {

constexpr unsigned silk = 0xD8C193;

struct Fault : jpeg_error_mgr {
  std::jmp_buf back;
};

void readLines(jpeg_decompress_struct& jpeg, cairo_surface_t* surface) {
  unsigned char* dots = cairo_image_surface_get_data(surface);
  const auto stride = size_t(cairo_image_surface_get_stride(surface));
  while (jpeg.output_scanline < jpeg.output_height) {
    JSAMPROW row = dots + jpeg.output_scanline * stride;
    jpeg_read_scanlines(&jpeg, &row, 1);
  }
  cairo_surface_mark_dirty(surface);
}

// The decoder itself scales by eighths, which costs nothing. `width` 0: as it is. nullptr: missing or broken.
cairo_surface_t* unpack(const std::string& name, double width) {
  std::FILE* file = std::fopen(name.c_str(), "rb");
  if (!file) return nullptr;
  cairo_surface_t* volatile surface = nullptr;
  jpeg_decompress_struct jpeg;
  Fault fault;
  jpeg.err = jpeg_std_error(&fault);
  fault.error_exit = [](j_common_ptr broken) { std::longjmp(static_cast<Fault*>(broken->err)->back, 1); };
  jpeg_create_decompress(&jpeg);
  if (!setjmp(fault.back)) {
    jpeg_stdio_src(&jpeg, file);
    jpeg_read_header(&jpeg, TRUE);
    jpeg.scale_denom = 8;
    jpeg.scale_num = width > 0 ? unsigned(std::clamp(std::round(8 * width / jpeg.image_width), 1., 16.)) : 8;
    jpeg.out_color_space = JCS_EXT_BGRX;  // as Cairo has it
    jpeg_start_decompress(&jpeg);
    surface = stage::newSurface(CAIRO_FORMAT_RGB24, int(jpeg.output_width), int(jpeg.output_height));
    readLines(jpeg, surface);
  }
  jpeg_destroy_decompress(&jpeg);
  std::fclose(file);
  return surface;
}

int widthOf(const Print& print) { return print ? cairo_image_surface_get_width(print.get()) : 0; }

class Tile : public Sprite {
 public:
  Tile(Album& album, Print inSmall, double landWidth)
      : Sprite(album), inSmall_(std::move(inSmall)), landWidth_(landWidth) {}

  // Every tile fills just its own dots, so that no seam opens while the zoom changes.
  void paint(stage::Painter& painter, const stage::View& view) override {
    const stage::Box size = own();
    stage::View within = view;
    within.clip = view.clip.cut({view.x, view.y, size.w * view.scaleX, size.h * view.scaleY});
    if (within.clip.empty()) return;
    if (const Print shown = print(); widthOf(shown) > 1) {
      const double wide = size.w * view.scaleX, overlap = wide == widthOf(shown) ? 0 : 1;
      painter.surface(shown.get(), within, (wide + overlap) / widthOf(shown));
    } else if (inSmall_) {
      const double stretch = landWidth_ * view.scaleX / widthOf(inSmall_);
      painter.surface(inSmall_.get(), within.moved(-x * view.scaleX, -y * view.scaleY), stretch);
    } else {
      painter.fill(within.clip, silk, within);
    }
  }

 private:
  Print inSmall_;
  double landWidth_;
};

}  // namespace

std::vector<MapLayer::Item> tilesOf(const Land& land, double scale) {
  std::vector<MapLayer::Item> all;
  const stage::Box box{0, 0, land.tileWidth * scale, land.tileHeight * scale};
  for (int index = 0; index < land.columns * land.rows; ++index) {
    const std::string file = size_t(index) < land.tiles.size() ? land.tiles[size_t(index)] : "";
    const auto draw = [file, box](int) {
      cairo_surface_t* tile = unpack(file, box.w);
      return tile ? tile : stage::newSurface(CAIRO_FORMAT_RGB24, 1, 1);  // one dot: do not ask again
    };
    all.push_back({.id = Id(std::to_string(index)),
                   .x = 1. * (index % land.columns) * land.tileWidth,
                   .y = 1. * (index / land.columns) * land.tileHeight,
                   .artwork = {.key = fmt::format("{}@{}", file, scale), .draw = draw, .box = box, .scale = scale}});
  }
  return all;
}

MapLayer::MakeSprite tileSprites(const Land& land, Album& album) {
  const Print inSmall(unpack(land.inSmall, 0), cairo_surface_destroy);
  return [&album, inSmall, width = land.width()] { return std::make_shared<Tile>(album, inSmall, width); };
}
